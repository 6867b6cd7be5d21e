/*
 * Names languages by their codes for both tables.
 */
import { addTexts } from '.'

/**
 * The keys en and zh hold objects here, not strings, which is how textsIn recognises a namespace
 * and descends into it. LANMSG_ZH.liveLanguage.en therefore reads '英语'.
 */
export const liveLanguage = {
  en: { zh: '英语', en: 'English' },
  es: { zh: '西班牙语', en: 'Spanish' },
  fr: { zh: '法语', en: 'French' },
  de: { zh: '德语', en: 'German' },
  it: { zh: '意大利语', en: 'Italian' },
  pt: { zh: '葡萄牙语', en: 'Portuguese' },
  pl: { zh: '波兰语', en: 'Polish' },
  tr: { zh: '土耳其语', en: 'Turkish' },
  ru: { zh: '俄语', en: 'Russian' },
  nl: { zh: '荷兰语', en: 'Dutch' },
  cs: { zh: '捷克语', en: 'Czech' },
  ar: { zh: '阿拉伯语', en: 'Arabic' },
  zh: { zh: '简体中文', en: 'Chinese' },
  hu: { zh: '匈牙利语', en: 'Hungarian' },
  ko: { zh: '韩语', en: 'Korean' },
  ja: { zh: '日语', en: 'Japanese' },
  hi: { zh: '印地语', en: 'Hindi' },
}

addTexts({ liveLanguage })
