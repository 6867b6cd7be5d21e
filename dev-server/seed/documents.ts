/**
 * Holds the texts of four documents, the agreement, the policy, the membership terms and the
 * renewal rules, each in Chinese and English. A reader looks one up by its key, picks the language
 * and goes through the sections in order. The key is typed as any string, so a misspelt or unknown
 * one compiles and gives undefined at run time; check the result before reading a language from
 * it. The name is also that of the browser's own `Document` type, so a module that forgets to
 * import this one may silently get the other where the DOM types are loaded.
 */
export interface Document {
  /**
   * Written separately for each language, and not derived from the key: `renewal` is titled
   * "Automatic Renewal Rules" in English. A changed title therefore has to be changed in both
   * languages by hand.
   */
  title: string
  /**
   * The order of the array is the order of the document. Headings carry their number in the text
   * itself, "一、" in Chinese and "1. " in English, so inserting or moving a section means
   * renumbering the headings after it. Both languages have the same number of sections in the same
   * order, five for `agreement` and `policy`, three for `membership` and `renewal`; the type does
   * not enforce this, so add or remove a section in both. Heading and text are both strings, and
   * swapping them would compile. Each text is a single paragraph without line breaks.
   */
  sections: [heading: string, text: string][]
}

/** Short samples of the documents that a deployment names in its settings. */
export const DOCUMENTS: Record<string, { zh: Document; en: Document }> = {
  agreement: {
    zh: {
      title: 'Quvimora平台服务协议',
      sections: [
        [
          '一、协议的范围',
          '本协议由您与 Quvimora 平台共同缔结，适用于您使用本平台提供的视频创作、发布、选品与推广等全部服务。您点击同意即表示已阅读并接受本协议。',
        ],
        [
          '二、账号',
          '您可以使用手机号码、邮箱或第三方账号注册。账号仅限本人使用，请妥善保管密码与验证码，因保管不当造成的损失由您自行承担。',
        ],
        [
          '三、内容与授权',
          '您对上传的图片、视频、声音与肖像拥有合法权利，并授权本平台为提供服务所必需的范围内使用。未经本人同意，不得上传他人的肖像或声音。',
        ],
        [
          '四、付费服务',
          '会员、智慧豆、礼包等付费服务的价格以下单页面为准。智慧豆充值后不会过期，但不可提现或转赠。',
        ],
        [
          '五、账号注销',
          '您可以随时在个人资料中注销账号。注销后，除法律法规另有规定外，我们将删除您的个人信息。',
        ],
      ],
    },
    en: {
      title: 'Quvimora Service Agreement',
      sections: [
        [
          '1. Scope',
          'This agreement between you and Quvimora covers every service of the platform: creating and publishing videos, choosing goods and promoting them. By agreeing you confirm that you have read and accepted it.',
        ],
        [
          '2. Your account',
          'You can register with a phone number, an email address or a provider account. The account is yours alone; keep your password and verification codes safe.',
        ],
        [
          '3. Your content',
          'You hold the rights to the pictures, videos, voices and portraits you upload and allow the platform to use them as far as its services need. Never upload the portrait or voice of somebody who has not agreed.',
        ],
        [
          '4. Paid services',
          'Memberships, beans and gift packs cost what the order page shows. Beans do not expire; they cannot be withdrawn or given away.',
        ],
        [
          '5. Closing your account',
          'You can close your account at any time from your profile. We then delete your personal information unless the law tells us to keep it.',
        ],
      ],
    },
  },
  policy: {
    zh: {
      title: 'Quvimora隐私政策',
      sections: [
        [
          '一、我们收集的信息',
          '注册与登录所需的手机号码或邮箱，实名认证所需的身份证信息，以及您主动上传的图片、视频和录音。',
        ],
        [
          '二、信息的用途',
          '这些信息仅用于登录、身份核验、视频制作、订单支付与客户服务。未经您的同意，我们不会将其用于其他目的。',
        ],
        [
          '三、设备权限',
          '相机、麦克风、相册与通知权限仅在您使用相关功能时申请，您可以随时在系统设置中关闭。',
        ],
        ['四、信息的共享', '仅在完成支付、实名认证和内容发布所必需的范围内，与对应的服务商共享必要信息。'],
        ['五、您的权利', '您可以查看、更正、删除个人信息，也可以注销账号。如有疑问，请联系客服邮箱。'],
      ],
    },
    en: {
      title: 'Quvimora Privacy Policy',
      sections: [
        [
          '1. What we collect',
          'The phone number or email address you sign in with, the identity card data that real-name authentication needs, and the pictures, videos and recordings you upload.',
        ],
        [
          '2. What we use it for',
          'Signing in, verifying your identity, making your videos, paying orders and helping you. Nothing else without your consent.',
        ],
        [
          '3. Permissions',
          'The app asks for the camera, the microphone, the album and notifications only when a feature needs them. You can turn them off in the system settings at any time.',
        ],
        [
          '4. Who else sees it',
          'Payment, verification and publishing providers receive what their part of the service needs, and no more.',
        ],
        [
          '5. Your rights',
          'You can see, correct and delete your personal information, and close your account. Write to our support mailbox with any question.',
        ],
      ],
    },
  },
  membership: {
    zh: {
      title: '会员协议',
      sections: [
        ['一、会员权益', '会员有效期内可使用专属员工与专属素材，音视频优先生成，并优先体验新功能。'],
        ['二、有效期', '会员自支付成功起生效，按所选套餐计算有效期；有效期内再次购买，时长顺延。'],
        ['三、退款', '会员为数字化服务，开通后不支持退款，法律法规另有规定的除外。'],
      ],
    },
    en: {
      title: 'Membership Agreement',
      sections: [
        [
          '1. What members get',
          'Exclusive employees and materials, priority when audio and video are generated, and new features first.',
        ],
        [
          '2. How long it lasts',
          'Membership starts when the payment has succeeded and runs for the period of your package. Buying again while it runs adds to its end.',
        ],
        [
          '3. Refunds',
          'Membership is a digital service. Once it is open it cannot be refunded, except where the law says otherwise.',
        ],
      ],
    },
  },
  renewal: {
    zh: {
      title: '自动续费规则',
      sections: [
        ['一、扣费', '自动续费套餐在每个周期到期前 24 小时内，按套餐原价从您选择的支付方式扣费。'],
        ['二、首期优惠', '首期优惠价仅适用于首次开通，续费时恢复为套餐原价。'],
        ['三、取消', '您可以随时在会员套餐页面取消自动续费，取消后当前周期内的权益不受影响。'],
      ],
    },
    en: {
      title: 'Automatic Renewal Rules',
      sections: [
        [
          '1. When you are charged',
          'A renewing package charges its regular price to your payment method within 24 hours before each period ends.',
        ],
        ['2. First period', 'The reduced first price applies once, when you open the package.'],
        [
          '3. Cancelling',
          'You can cancel the renewal at any time on the membership page. What you have paid for stays yours until the period ends.',
        ],
      ],
    },
  },
}
