/*
 * Registers the wording of the login page: email code login, consent to the terms, other ways to
 * log in, and password recovery by phone or email.
 */
import { addTexts } from '.'

/**
 * The consent line is made of pieces in the order agreementTitle, agreementProtocol, agreementAnd,
 * agreementPolicy, agreementTxt1; the last starts with a comma because it continues the sentence.
 * Keys are case-sensitive, so Seller, WeChatTips and GoogleTips need their capitals.
 */
export const login = {
  login: { zh: '登录', en: 'Login' },
  emailLogin: { zh: '使用邮箱验证码登录', en: 'Log in using email verification code' },
  agreementTitle: { zh: '我已阅读并同意', en: 'Have read and agree to the' },
  agreementProtocol: { zh: 'Quvimora平台服务协议', en: 'Quvimora Talent Service Agreement' },
  agreementAnd: { zh: '和', en: 'and' },
  agreementPolicy: { zh: '隐私政策', en: 'Privacy Policy' },
  Seller: { zh: '销售方', en: 'Seller' },
  agreementTxt1: {
    zh: '，允许QUvimora统一管理本账号信息。',
    en: ', allowing Quvimora to centrally manage my account information.',
  },
  agreementTxt2: { zh: '请阅读并同意以下条款', en: 'Please read and agree to the terms' },
  agreementTxt3: { zh: '同意并继续', en: 'Agree and continue' },
  otherLogin: { zh: '其他登录方式', en: 'Other Login Ways' },
  otherLoginFailTips: {
    zh: '您的设备可能不支持应用部分所需的 GooglePlay 服务。请与设备制造商联系，以寻求帮助。',
    en: 'Your device may not support the Google Play services required for certain applications. Please contact the device manufacturer for assistance.',
  },
  WeChatTips: { zh: '申请微信登录成功', en: 'Successfully applied for WeChat login' },
  GoogleTips: { zh: '申请Google登录成功！', en: 'Successfully applied for Google login' },
  questionsFromPhone: { zh: '通过手机号码找回密码', en: 'From mobile phone number' },
  questionsFromEmail: { zh: '通过电子邮箱找回密码', en: 'From email' },
}

addTexts({ login })
