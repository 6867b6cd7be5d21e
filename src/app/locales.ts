/**
 * Keeps the app's own wording in Chinese and English and puts it in the place of a "%key%". The
 * table maps each key to one text per locale: a string, or, for the two privacy messages, a list
 * of pieces that is defined ahead of it. `satisfies` makes the compiler demand both locales in
 * each entry, while `as const` keeps the exact keys for code that reads the table directly.
 * localeText looks into the same table with keys that are known only at run time, and answers with
 * strings alone, so the two lists have to be read from the table itself. No locale is remembered
 * here; the caller passes it each time.
 */
export type Locale = 'zh-Hans' | 'en'

/** A text with links: each piece is plain text or a label that opens a document. */
type LinkedText = (string | { label: string; document: 'agreement' | 'policy' })[]

/**
 * Both locales are required, so a message without its English half does not compile. The type also
 * matters for the table below: `as const` does not reach through a variable, so a message declared
 * with this type stays an ordinary array there. Written straight into the table, the same list
 * would become a readonly tuple, which `satisfies` refuses, because LinkedText is a mutable array.
 * Keep linked messages as constants of their own for that reason.
 */
type Message = Record<Locale, LinkedText>

const consent: Message = {
  'zh-Hans': [
    '\u3000\u3000请你务必审慎阅读、充分理解“Quvimora平台服务协议”和“隐私政策”各条款，包括但不限于：为了更好的向你提供服务，我们需要收集你的设备标识、操作日志等信息用于分析、优化应用性能。\n\u3000\u3000你可阅读',
    { label: '《服务协议》', document: 'agreement' },
    '和',
    { label: '《隐私政策》', document: 'policy' },
    '了解详细信息。如果你同意，请点击下面按钮开始接受我们的服务。',
  ],
  en: [
    '\u3000\u3000Please carefully read and fully understand the terms of the Quvimora Platform Service Agreement and Privacy Policy, including but not limited to: in order to provide you with better services, we need to collect your device identification, operation logs, and other information for analysis and optimization of application performance. You can read ',
    { label: '《Service Agreement》', document: 'agreement' },
    ' and ',
    { label: '《Privacy Policy》', document: 'policy' },
    ' to learn more information. If you agree, please click the button below to begin accepting our services.',
  ],
}

/**
 * The Chinese label for the agreement is longer here than in the first message, yet both carry
 * document 'agreement': code that follows a link has to go by `document`, never by the label.
 * Joined, the English pieces read "first to 《Service Agreement》 and 《Privacy Policy》, otherwise",
 * so the last one starts with its comma and no blank. The sentence announces that the app will
 * exit, and the refusing button of this step says the same ('退出应用', 'Exit'); whoever changes one
 * of them has to look at the other, and at what the button does.
 */
const confirmation: Message = {
  'zh-Hans': [
    '\u3000\u3000进入应用前，你需先同意',
    { label: '《Quvimora平台服务协议》', document: 'agreement' },
    '和',
    { label: '《隐私政策》', document: 'policy' },
    '，否则将退出应用。',
  ],
  en: [
    '\u3000\u3000Before entering the application, you need to agree first to ',
    { label: '《Service Agreement》', document: 'agreement' },
    ' and ',
    { label: '《Privacy Policy》', document: 'policy' },
    ', otherwise, the application will exit.',
  ],
}

/** The texts that the app draws around its pages: tab labels, page titles and the privacy dialog. */
export const locales = {
  'tabBar.home': { 'zh-Hans': 'Quvimora', en: 'Quvimora' },
  'tabBar.video': { 'zh-Hans': '制作视频', en: 'Video' },
  'tabBar.community': { 'zh-Hans': '广场', en: 'Community' },
  'tabBar.send': { 'zh-Hans': '发布', en: 'Publish' },
  'tabBar.my': { 'zh-Hans': '我的', en: 'Mine' },

  'pages.common.login.msg': { 'zh-Hans': '短信登录', en: 'SMS login' },
  'pages.common.login.email': { 'zh-Hans': '邮箱登录', en: 'Email login' },
  'pages.common.login.text': { 'zh-Hans': '登录', en: 'Login' },
  'pages.common.reg': { 'zh-Hans': '注册', en: 'Registration' },
  'pages.common.forgot': { 'zh-Hans': '找回密码', en: 'Retrieve password' },
  'pages.common.forgot.email': { 'zh-Hans': '找回密码', en: 'Retrieve password' },
  'pages.common.auth': { 'zh-Hans': '实名认证', en: 'Real name authentication' },
  'pages.common.auth.check': { 'zh-Hans': '认证结果', en: 'Authentication result ' },
  'pages.common.agreement': { 'zh-Hans': '服务协议', en: 'Service Agreement' },
  'pages.common.policy': { 'zh-Hans': '隐私政策', en: 'Privacy Policy' },
  'pages.common.vip.greement': { 'zh-Hans': '会员协议', en: 'VIP Agreement' },
  'pages.common.auto.greement': { 'zh-Hans': '自动续费协议', en: 'Automatic renewal rules' },
  'pages.common.unsubscribe': { 'zh-Hans': '注销账户', en: 'Cancel account' },
  'pages.common.language': { 'zh-Hans': '语言设置', en: 'Language settings' },
  'pages.common.questons': { 'zh-Hans': '反馈与帮助', en: 'Feedback and Assistance' },
  'pages.common.gift': { 'zh-Hans': '入驻大礼包', en: 'Entry Gift Pack' },
  'pages.home.HotCommodityList': { 'zh-Hans': '热销商品', en: 'Hot selling products' },
  'pages.home.ExplosiveVideoList': { 'zh-Hans': '爆卖视频', en: 'Hot selling videos' },
  'pages.home.HighGoodsList': { 'zh-Hans': '高佣商品', en: 'High-profit products' },
  'pages.message': { 'zh-Hans': '消息列表', en: 'Message list' },
  'pages.send.list.detail': { 'zh-Hans': '发布详情', en: 'Release details' },
  'pages.my.profile': { 'zh-Hans': '个人信息', en: 'Personal information' },
  'pages.my.profile.chagePhone': { 'zh-Hans': '短信验证', en: 'SMS verification' },
  'pages.my.profile.chageEmail': { 'zh-Hans': '邮箱验证', en: 'Email verification' },
  'pages.my.cache': { 'zh-Hans': '存储空间', en: 'Cache' },
  'pages.my.invite': { 'zh-Hans': '邀请赚赏金', en: 'Invite to earn bounty' },
  'pages.H5.InviteIn': { 'zh-Hans': '邀请入驻', en: 'Invite to join' },
  'pages.H5.InviteInSuccess': { 'zh-Hans': '入驻成功', en: 'Successfully joined' },
  'pages.H5.DownloadNow': { 'zh-Hans': '入驻邀请', en: 'Join invitation' },
  'pages.order.afterSales': { 'zh-Hans': '售后列表', en: 'After sales list' },
  'pages.order.detail': { 'zh-Hans': '订单详情', en: 'Order details' },
  'pages.order.logistics': { 'zh-Hans': '物流详情', en: 'Logistics details' },
  'pages.send.effect': { 'zh-Hans': '带货效果', en: 'Delivery effect' },
  'pages.product.successSelect': { 'zh-Hans': '选品成功', en: 'Product selection successful' },
  'pages.product.detail': { 'zh-Hans': '商品详情', en: 'Product details' },
  'pages.product.index': { 'zh-Hans': '我的商品库', en: 'My merchandise store' },
  'pages.send.post': { 'zh-Hans': '发布视频', en: 'Publish video' },
  'pages.my.payRecord': { 'zh-Hans': '支付记录', en: 'Payment Record' },
  'pages.my.wallet.bank': { 'zh-Hans': '银行卡', en: 'Bank card' },
  'pages.my.applyWithdrawal': { 'zh-Hans': '余额提现', en: 'Balance Withdrawal' },
  'pages.common.pay': { 'zh-Hans': '选择支付方式', en: 'Choose payment method' },
  'pages.common.pay.result': { 'zh-Hans': '支付结果', en: 'Payment result' },
  'pages.my.third': { 'zh-Hans': '账号管理', en: 'Account Management' },
  'pages.my.third.detail': { 'zh-Hans': '账号详情', en: 'Account details' },
  'pages.my.third.detail.setProfile': { 'zh-Hans': '设置资料', en: 'Set up information' },
  'pages.my.charge': { 'zh-Hans': '智慧豆充值', en: 'Smart Bean Recharge' },
  'pages.my.third.saleAuth': { 'zh-Hans': '授权带货', en: 'Authorized shipping' },
  'pages.my.third.auth': { 'zh-Hans': '授权引流', en: 'Drainage Authorization' },
  'pages.my.third.youtubeAuth': { 'zh-Hans': '账号授权', en: 'Account authorization' },
  'pages.my.aiMarketing.detail': { 'zh-Hans': '推广详情', en: 'Promotion Details' },
  'pages.community.billboard': { 'zh-Hans': '榜单排名', en: 'Ranking list' },
  'pages.community.award': { 'zh-Hans': '我的奖品', en: 'My prize' },
  'pages.community.award.acceptAward': { 'zh-Hans': '联系方式', en: 'Contact information' },
  'pages.video.matrixList': { 'zh-Hans': '矩阵列表', en: 'Matrix List' },
  'pages.video.setText': { 'zh-Hans': '设置文案', en: 'Set Copy' },
  'pages.video.setTimbre': { 'zh-Hans': '选择音色', en: 'Select tone' },
  'pages.video.matrixLists': { 'zh-Hans': '矩阵清单', en: 'List of matrices' },
  'pages.video.setPost': { 'zh-Hans': '矩阵发布', en: 'Matrix publishing' },
  'pages.video.setVideoDesc': { 'zh-Hans': '设置视频介绍', en: 'Setup Video Introduction' },
  'pages.video.setPostTime': { 'zh-Hans': '设置发布时间', en: 'Set publication time' },
  'pages.video.matrixDetail': { 'zh-Hans': '矩阵信息', en: 'Matrix Info' },
  'pages.video.matrixVideoDetail': { 'zh-Hans': '视频信息', en: 'Video Info' },
  'pages.video.topic': { 'zh-Hans': '选择话题', en: 'Select Topic' },

  'globalStyle.navigationBarTitleText': { 'zh-Hans': 'Quvimora', en: 'Quvimora' },
  'globalStyle.navigationBarSubTitleText': { 'zh-Hans': 'Quvimora', en: 'Quvimora' },

  'system.cancel': { 'zh-Hans': '取消', en: 'Cancel' },
  'system.confirm': { 'zh-Hans': '确定', en: 'OK' },
  'system.back': { 'zh-Hans': '返回', en: 'Back' },
  'system.close': { 'zh-Hans': '关闭', en: 'Close' },
  'system.retry': { 'zh-Hans': '重试', en: 'Try again' },
  'system.play': { 'zh-Hans': '播放', en: 'Play' },
  'system.download': { 'zh-Hans': '下载', en: 'Download' },
  'system.remove': { 'zh-Hans': '删除', en: 'Delete' },
  'system.turn': { 'zh-Hans': '旋转', en: 'Rotate' },
  'system.size': { 'zh-Hans': '缩放', en: 'Resize' },
  'system.share': { 'zh-Hans': '分享', en: 'Share' },
  'system.search': { 'zh-Hans': '搜索', en: 'Search' },
  'system.lost': {
    'zh-Hans': '网络连接失败，请检查后重试',
    en: 'No connection. Check your network and try again.',
  },
  'system.signInAgain': { 'zh-Hans': '请重新登录', en: 'Please sign in again' },
  'system.signInNotKept': {
    'zh-Hans': '登录成功，但浏览器无法保存登录状态，刷新后需重新登录',
    en: 'You are signed in, but the browser cannot store that: after a reload you have to sign in again',
  },
  'system.refused': {
    'zh-Hans': '服务器暂时无法处理，请稍后重试',
    en: 'The server cannot answer now. Try again in a moment.',
  },
  'system.deviceBlocked': {
    'zh-Hans': '浏览器可能不允许连接局域网设备，请在 Quvimora 应用中操作',
    en: 'Your browser may not allow devices on the local network. Please use the Quvimora app.',
  },
  'system.loadFailed': { 'zh-Hans': '加载失败，点击重试', en: 'Loading failed, tap to try again' },
  'system.copied': { 'zh-Hans': '已复制', en: 'Copied' },
  'system.copyFailed': { 'zh-Hans': '复制失败', en: 'Copying failed' },
  'system.album': { 'zh-Hans': '从相册选择', en: 'Choose from album' },
  'system.camera': { 'zh-Hans': '拍摄', en: 'Use camera' },
  'system.noCamera': { 'zh-Hans': '无法打开相机', en: 'The camera cannot be opened' },
  'system.noPush': {
    'zh-Hans': '暂不支持用手机摄像头直播，请使用PC摄像头',
    en: 'Going live with the phone’s camera is not possible yet. Please use the PC’s camera',
  },
  'system.noLivePicture': {
    'zh-Hans': '手机暂不支持播放直播画面',
    en: 'The phone cannot play the live picture yet',
  },
  'system.scan': { 'zh-Hans': '将二维码放入框内', en: 'Hold the QR code in the frame' },
  'system.openPage': {
    'zh-Hans': '即将打开新页面，是否继续？',
    en: 'A new page is about to open. Continue?',
  },
  'system.noInstaller': {
    'zh-Hans': '无法在应用内安装，请在应用市场更新',
    en: 'The app cannot install it. Please update in your app store',
  },
  'system.noMore': { 'zh-Hans': '没有更多了', en: 'No more' },
  'system.notSaved': {
    'zh-Hans': '尚未保存到服务器，是否重试？',
    en: 'The server has not saved this yet. Try again?',
  },
  'system.mayLeave': {
    'zh-Hans': '可以离开此页，制作不会中断',
    en: 'You can leave this page. The work goes on.',
  },
  'system.saveFailed': { 'zh-Hans': '保存失败，请重试！', en: 'Saving failed, please try again!' },
  'system.pictureUnreadable': {
    'zh-Hans': '无法读取这张图片，请选择 JPG 或 PNG 图片',
    en: 'This picture cannot be read. Please choose a JPG or PNG.',
  },
  'system.fileEmpty': {
    'zh-Hans': '这个文件是空的，请选择其他文件',
    en: 'This file is empty. Please choose another one.',
  },
  'system.recordingLost': {
    'zh-Hans': '录制的内容还没有保存，退出后将无法找回',
    en: 'Your recording is not saved yet. If you exit, it is lost.',
  },
  'system.filmLost': {
    'zh-Hans': '如果视频是刚拍摄的，取消后将无法找回',
    en: 'If you have just recorded this video, cancelling loses it.',
  },
  'system.videoUnreadable': { 'zh-Hans': '无法读取视频画面', en: 'The video cannot be read' },
  'system.startAuth': { 'zh-Hans': '开始认证', en: 'Start authentication' },
  'system.chooseAccount': { 'zh-Hans': '请先选择账号', en: 'Please choose an account first' },
  'system.chooseProduct': { 'zh-Hans': '请选择商品', en: 'Please choose a product' },
  'system.chooseVideo': { 'zh-Hans': '请选择视频', en: 'Please choose a video' },
  'system.productAccounts': { 'zh-Hans': '适用带货账号', en: 'Accounts that can sell it' },
  'system.drillOpening': { 'zh-Hans': '开启演练', en: 'Starting the drill' },
  'system.drillWait': { 'zh-Hans': '正在为您开启演练，请稍等', en: 'Your drill is starting, please wait' },
  'system.drillBusy': {
    'zh-Hans': '服务器忙不过来了，请稍后再试！',
    en: 'The server is too busy, please try again later!',
  },
  'system.tips': { 'zh-Hans': '提示', en: 'Tips' },
  'system.noLiveApp': {
    'zh-Hans': '未检测到Ostravine，是否前往下载？',
    en: 'Ostravine is not installed. Download it?',
  },
  'system.gotIt': { 'zh-Hans': '【我知道了】', en: 'Got it' },
  'system.payUnclear': { 'zh-Hans': '付款结果待确认', en: 'Payment not confirmed yet' },
  'system.payUnclearTips': {
    'zh-Hans': '还不知道上一次付款是否成功。确认之前，不会再次扣款。',
    en: 'It is not known yet whether your last payment went through. Until it is, nothing more is charged.',
  },
  'system.payCheck': { 'zh-Hans': '再次查询', en: 'Check again' },
  'system.payAnew': { 'zh-Hans': '重新付款', en: 'Pay again' },
  'system.payAnewTips': {
    'zh-Hans':
      '服务器无法告知上一次付款是否成功。如果已经扣款，重新付款会再扣一次。请先核对余额。仍要重新付款吗？',
    en: 'The server cannot tell whether your last payment went through. If it did, paying again charges you twice. Please check your balance first. Pay again anyway?',
  },
  'system.publishUnclear': {
    'zh-Hans': '上一次发布没有收到回复，视频可能已经发出。再次发布可能会重复。',
    en: 'Your last attempt was not answered, so the video may have gone out already. Publishing again may send it twice.',
  },
  'system.publishedBefore': {
    'zh-Hans': '修改前的内容已经提交发布。再次发布，现在的内容也会发出去。',
    en: 'What was here before your changes has been sent already. Publishing again sends this version too.',
  },
  'system.publishAgain': { 'zh-Hans': '再次发布', en: 'Publish again' },
  'system.textsLost': {
    'zh-Hans': '离开后，已填写的文案不会保留。确定离开吗？',
    en: 'What you have written will be lost. Leave anyway?',
  },
  'system.textsReplaced': {
    'zh-Hans': '其他账号已填写的文案将被当前文案替换。确定继续吗？',
    en: 'This text will replace what you have written for the other accounts. Continue?',
  },
  'system.orderUnclear': {
    'zh-Hans': '订单可能已经生成，再次下单会重复。',
    en: 'The order may exist already. Ordering again would place it twice.',
  },
  'system.orderPlaced': {
    'zh-Hans': '刚才已经下过单，再次下单会多出一个订单。',
    en: 'You have just placed an order. Ordering again would place another one.',
  },
  'system.purchaseArrived': {
    'zh-Hans': '上一次付款已经到账，重新付款会再买一次。',
    en: 'Your last payment has arrived. Paying again buys the same once more.',
  },
  'system.payoutUnclear': {
    'zh-Hans': '上一次提现没有收到回复，可能已经提交。请先核对余额，再决定是否重新提现。',
    en: 'Your last withdrawal was not answered and may have gone through. Please check your balance before you withdraw again.',
  },
  'system.payoutMade': {
    'zh-Hans': '刚才已经提交过一次提现，重新提现会再提一次。',
    en: 'You have just asked for a withdrawal. This would be another one.',
  },
  'system.payoutAgain': { 'zh-Hans': '重新提现', en: 'Withdraw again' },
  'system.alreadyPaid': { 'zh-Hans': '已付款，无需再次支付', en: 'This is paid for already' },
  'system.priceChanged': { 'zh-Hans': '价格有变化，请确认', en: 'The price has changed, please check it' },
  'system.cardChanged': {
    'zh-Hans': '到账银行卡有变化，请确认',
    en: 'The bank card has changed, please check it',
  },
  'system.addressChanged': {
    'zh-Hans': '收货地址有变化，请确认',
    en: 'The delivery address has changed, please check it',
  },
  'system.orderAgain': { 'zh-Hans': '再次下单', en: 'Order again' },
  'system.workUnclear': {
    'zh-Hans': '上一次生成没有收到回复，视频可能已经在生成。再次生成会重复。',
    en: 'Your last attempt was not answered, so the video may be in the making already. Starting again would make it twice.',
  },
  'system.workAgain': { 'zh-Hans': '再次生成', en: 'Generate again' },
  'system.otherMember': {
    'zh-Hans': '登录账号已变化，请重新打开订单',
    en: 'The signed-in account has changed. Please open the order again.',
  },
  'system.sourceGiven': {
    'zh-Hans': '原视频已提交，商品和账号不能再修改',
    en: 'The source video is submitted, so the product and accounts can no longer be changed.',
  },
  'system.openInBrowser': { 'zh-Hans': '在浏览器中打开', en: 'Open in browser' },

  'androidPrivacy.title': { 'zh-Hans': '服务协议/隐私政策', en: 'Service Agreement/Privacy Policy' },
  'androidPrivacy.message': consent,
  'androidPrivacy.buttonAccept': { 'zh-Hans': '同意并接受', en: 'Agree' },
  'androidPrivacy.buttonRefuse': { 'zh-Hans': '暂不同意', en: 'Disagree' },
  'androidPrivacy.second.title': { 'zh-Hans': '确认提示', en: 'Confirmation prompt' },
  'androidPrivacy.second.message': confirmation,
  'androidPrivacy.second.buttonAccept': { 'zh-Hans': '同意并继续', en: 'Agree' },
  'androidPrivacy.second.buttonRefuse': { 'zh-Hans': '退出应用', en: 'Exit' },
} as const satisfies Record<string, Record<Locale, string | LinkedText>>

/**
 * The same object as `locales`, not a copy, under a wider type. The table's own type knows its
 * exact keys and does not accept an arbitrary string as an index, but localeText cuts its key out
 * of a text at run time. `undefined` in the type makes the compiler insist on a check for keys
 * that are not there. The dots in a key are plain characters, not levels: 'pages.common.reg' is an
 * entry, while 'pages.common' gives undefined although many keys begin with it. Code that knows
 * its key when it is written does better with `locales`, where a mistyped one fails to compile.
 */
const texts: Record<string, Record<Locale, string | LinkedText> | undefined> = locales

/** Puts the locale's text in the place of a "%key%"; any other text is returned as it is. */
export function localeText(locale: Locale, text: string): string {
  // The anchors demand that the whole text is one key: '%pages.common.reg%' gives
  // 'pages.common.reg', while '100%' and '' do not match, so exec returns null and `key` is
  // undefined. At least one character must stand between the signs, which leaves '%%' alone. The
  // pattern also takes percent signs inside: '%a% and %b%' gives 'a% and %b', which is no key, so
  // such a text stays whole instead of being replaced in part. Without the g flag the pattern
  // keeps no position from one call to the next.
  const key = /^%(.+)%$/.exec(text)?.[1]
  // Without a key nothing is looked up. With one, there are two steps that can each come to
  // nothing. '%pages.common%' fails at the first: the table has no such entry, and `?.` ends the
  // lookup there. '%constructor%' passes it, because the table is a plain object and inherits a
  // function of that name, but the function has no property 'en' or 'zh-Hans', so the second step
  // gives undefined. For '%system.back%' and 'en' both succeed and `found` is 'Back'.
  const found = key && texts[key]?.[locale]
  // Two results other than a string end up here: undefined for an unknown key, and the list of
  // pieces of a privacy message, which does not fit the return type. Both give back the text as it
  // came, percent signs included, so '%androidPrivacy.message%' stays as it is. There is no
  // fallback to the other language and no error: a mistyped key becomes visible on the screen.
  // That is also how the tests find a missing text, by comparing the result with the key. Ordinary
  // titles such as '样品管理' take the same way through, so callers need not tell the two apart.
  return typeof found === 'string' ? found : text
}
