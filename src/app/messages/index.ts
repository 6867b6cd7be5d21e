import { common } from './common'

/** Each in a file of its own name. */
interface Subjects {
  auth: typeof import('./auth').auth
  community: typeof import('./community').community
  components: typeof import('./components').components
  drill: typeof import('./drill').drill
  gift: typeof import('./gift').gift
  guide: typeof import('./guide').guide
  home: typeof import('./home').home
  invite: typeof import('./invite').invite
  language: typeof import('./language').language
  live: typeof import('./live').live
  liveControlShow: typeof import('./liveControlShow').liveControlShow
  liveLanguage: typeof import('./liveLanguage').liveLanguage
  login: typeof import('./login').login
  loginType: typeof import('./loginType').loginType
  messagePage: typeof import('./messagePage').messagePage
  my: typeof import('./my').my
  order: typeof import('./order').order
  package: typeof import('./package').packageTexts
  pay: typeof import('./pay').pay
  product: typeof import('./product').product
  send: typeof import('./send').send
  step: typeof import('./step').step
  unsubscribe: typeof import('./unsubscribe').unsubscribe
  videoPage: typeof import('./videoPage').videoPage
}

type Language = 'zh' | 'en'
type Text = Partial<Record<Language, string>>
interface Namespace {
  [key: string]: Text | Namespace
}

type Texts<T> = {
  readonly [K in keyof T]: T[K] extends { zh: string } | { en: string } ? string : Texts<T[K]>
}

/** Every text of the interface in one language, by its key path. */
export type MessageTable = Texts<typeof common & Subjects>

// Language codes are keys of some namespaces too, so only a string tells a text from a namespace.
const isText = (entry: Text | Namespace): entry is Text =>
  typeof entry.zh === 'string' || typeof entry.en === 'string'

function textsIn(language: Language, namespace: Namespace) {
  const texts: Record<string, unknown> = {}
  for (const [key, entry] of Object.entries(namespace))
    texts[key] = isText(entry) ? (entry[language] ?? '') : textsIn(language, entry)
  return texts
}

export const LANMSG_ZH = textsIn('zh', common) as MessageTable
export const LANMSG_EN = textsIn('en', common) as MessageTable

/** The texts of a subject come with the first file that names it, as `scripts/build/texts.ts` sees to. */
export function addTexts(subject: Partial<Subjects>): void {
  Object.assign(LANMSG_ZH, textsIn('zh', subject))
  Object.assign(LANMSG_EN, textsIn('en', subject))
}

/** Reads a text whose key is built from a value, such as a status; a value without a text reads as ''. */
export function textAt(namespace: object, key: string | number): string {
  const text: unknown = Reflect.get(namespace, key)
  return typeof text === 'string' ? text : ''
}
