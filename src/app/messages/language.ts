/*
 * Names the language choices; except for auto, each reads the same in both tables.
 */
import { addTexts } from '.'

export const language = {
  auto: { zh: '自动切换', en: 'Auto' },
  'zh-CN': { zh: '简体中文', en: '简体中文' },
  en: { zh: 'English', en: 'English' },
}

addTexts({ language })
