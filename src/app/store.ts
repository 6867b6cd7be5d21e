import { markRaw, reactive } from 'vue'
import { STORAGE } from '@/config/storage'
import { setLocale } from '@/platform/locale'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { system } from '@/platform/system'
import { LANMSG_EN, LANMSG_ZH, type MessageTable } from './messages'

/** "auto" follows the phone. */
export type LanguageSetting = 'auto' | 'zh-CN' | 'en'

const state = reactive({
  LANMSG: markRaw(LANMSG_ZH) as MessageTable,
  lan: '',
  curLan: '',
  isConnected: true,
})

export const store = {
  /** The language setting as the member chose it. */
  get getLan(): string {
    return state.lan || getStoredLan() || 'auto'
  },
  get getLANMSG(): MessageTable {
    return state.LANMSG
  },
  /** The language in effect: "zh-CN" or "en". */
  get getCurLan(): string {
    return state.curLan
  },
  get getConnected(): boolean {
    return state.isConnected
  },

  setLan(setting: string): void {
    state.lan = setting
    setStorageValue(STORAGE.lan, setting)
    const isChinese = effectiveLanguage(setting) === 'zh-CN'
    state.curLan = isChinese ? 'zh-CN' : 'en'
    state.LANMSG = markRaw(isChinese ? LANMSG_ZH : LANMSG_EN)
    setLocale(isChinese ? 'zh-Hans' : 'en')
  },
  setConnected(isConnected: boolean): void {
    state.isConnected = isConnected
  },
}

/** The texts of the current language, read at the moment of use: a template that shows one follows every change. */
export const LANMSG = new Proxy({} as MessageTable, {
  get: (_, key) => Reflect.get(state.LANMSG, key),
})

function effectiveLanguage(setting: string): string {
  if (setting !== 'auto') return setting === 'zh' ? 'zh-CN' : setting
  return system().language.split('-')[0] === 'zh' ? 'zh-CN' : 'en'
}

function getStoredLan(): string {
  return getStorageValue(STORAGE.lan) as string
}

/** Applies a setting, else the stored one, else "auto"; with a callback it only tells which one that is. */
export function setLanguage(lang = '', callback?: (setting: string) => void): void {
  const setting = lang || getStoredLan() || 'auto'
  if (callback) callback(setting)
  else store.setLan(setting)
}
