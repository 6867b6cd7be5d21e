import { HOST } from './host'

const env = import.meta.env

/** The documents that the app shows, fixed when it is built. */
export const DOCUMENTS = {
  agreement: inBoth('agreement', env.VITE_AGREEMENT_ZH, env.VITE_AGREEMENT_EN),
  policy: inBoth('policy', env.VITE_POLICY_ZH, env.VITE_POLICY_EN),
  membership: inBoth('membership', env.VITE_MEMBERSHIP_ZH, env.VITE_MEMBERSHIP_EN),
  renewal: inBoth('renewal', env.VITE_RENEWAL_ZH, env.VITE_RENEWAL_EN),
}

/** The development server has samples of the documents that have no address yet. */
function inBoth(name: string, chinese?: string, english?: string) {
  const sample = `${HOST.api}/documents/${name}`
  return { 'zh-CN': chinese || `${sample}/zh`, en: english || `${sample}/en` }
}
