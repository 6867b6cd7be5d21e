import { auth } from './auth'
import { common } from './common'
import { community } from './community'
import { components } from './components'
import { gift } from './gift'
import { guide } from './guide'
import { home } from './home'
import { invite } from './invite'
import { language } from './language'
import { live } from './live'
import { liveControlShow } from './liveControlShow'
import { liveLanguage } from './liveLanguage'
import { login } from './login'
import { loginType } from './loginType'
import { messagePage } from './messagePage'
import { my } from './my'
import { order } from './order'
import { packageTexts } from './package'
import { pay } from './pay'
import { product } from './product'
import { send } from './send'
import { step } from './step'
import { unsubscribe } from './unsubscribe'
import { videoPage } from './videoPage'

const messages = {
  ...common,
  components,
  login,
  loginType,
  language,
  home,
  auth,
  guide,
  order,
  step,
  package: packageTexts,
  pay,
  videoPage,
  send,
  product,
  my,
  unsubscribe,
  community,
  messagePage,
  gift,
  invite,
  liveControlShow,
  liveLanguage,
  live,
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
export type MessageTable = Texts<typeof messages>

// Language codes are keys of some namespaces too, so only a string tells a text from a namespace.
const isText = (entry: Text | Namespace): entry is Text =>
  typeof entry.zh === 'string' || typeof entry.en === 'string'

function textsIn(language: Language, namespace: Namespace) {
  const texts: Record<string, unknown> = {}
  for (const [key, entry] of Object.entries(namespace))
    texts[key] = isText(entry) ? (entry[language] ?? '') : textsIn(language, entry)
  return texts
}

export const LANMSG_ZH = textsIn('zh', messages) as MessageTable
export const LANMSG_EN = textsIn('en', messages) as MessageTable

/** Reads a text whose key is built from a value, such as a status; a value without a text reads as ''. */
export function textAt(namespace: object, key: string | number): string {
  const text: unknown = Reflect.get(namespace, key)
  return typeof text === 'string' ? text : ''
}
