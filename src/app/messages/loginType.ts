/*
 * Labels login by phone and login by account password.
 */
import { addTexts } from '.'

export const loginType = {
  phone: { zh: '手机', en: 'Cell phone' },
  account: { zh: '账号密码', en: 'Account password' },
}

addTexts({ loginType })
