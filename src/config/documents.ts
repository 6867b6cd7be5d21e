import { HOST } from './host'

const env = import.meta.env

/** The documents that the app shows, fixed when it is built; the development server has samples of them. */
export const DOCUMENTS = {
  agreement: {
    'zh-CN': env.VITE_AGREEMENT_ZH ?? sample('agreement/zh'),
    en: env.VITE_AGREEMENT_EN ?? sample('agreement/en'),
  },
  policy: {
    'zh-CN': env.VITE_POLICY_ZH ?? sample('policy/zh'),
    en: env.VITE_POLICY_EN ?? sample('policy/en'),
  },
  membership: {
    'zh-CN': env.VITE_MEMBERSHIP_ZH ?? sample('membership/zh'),
    en: env.VITE_MEMBERSHIP_EN ?? sample('membership/en'),
  },
  renewal: {
    'zh-CN': env.VITE_RENEWAL_ZH ?? sample('renewal/zh'),
    en: env.VITE_RENEWAL_EN ?? sample('renewal/en'),
  },
}

function sample(name: string): string {
  return `${HOST.api}/documents/${name}`
}
