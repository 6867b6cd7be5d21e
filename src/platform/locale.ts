import { Locale as VanLocale } from 'vant'
import english from 'vant/es/locale/lang/en-US'
import chinese from 'vant/es/locale/lang/zh-CN'
import { ref } from 'vue'
import { locales, type Locale } from '@/app/locales'

/** Until the app sets one, the phone's language where there are texts in it: those in Chinese are simplified. */
const isHans = /^zh(-hans|-cn|-sg|$)/i.test(navigator.language)
const locale = ref<Locale>(isHans ? 'zh-Hans' : 'en')

/** The kit's own word for confirming a wheel is another one than the app's. */
const kitChinese = { ...chinese, vanPicker: { confirm: locales['system.confirm']['zh-Hans'] } }

export function getLocale(): Locale {
  return locale.value
}

/** Redraws at once what the platform draws itself: tab labels, page titles, the buttons of its dialogs. */
export function setLocale(next: Locale): void {
  locale.value = next
  document.documentElement.lang = next
  if (next === 'en') VanLocale.use('en-US', english)
  else VanLocale.use('zh-CN', kitChinese)
}

type SystemKey = keyof {
  [Key in keyof typeof locales as Key extends `system.${infer Name}` ? Name : never]: true
}

/** A text of the platform's own, such as the buttons of its dialogs. */
export function systemText(key: SystemKey): string {
  return locales[`system.${key}`][getLocale()]
}
