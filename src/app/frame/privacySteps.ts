/*
 * Holds the wording of the two privacy steps as plain data, in both languages. A message is a list
 * of pieces in reading order: strings are plain text, objects are links that name the document to
 * open. The second step follows a refusal of the first.
 */
import type { Locale } from '@/app/locales'

/** A text with links: each piece is plain text or a label that opens a document. */
type LinkedText = (string | { label: string; document: 'agreement' | 'policy' })[]

/**
 * Record over Locale demands a text for each language, so a new locale fails the type check until
 * it is filled in here.
 */
interface PrivacyStep {
  title: Record<Locale, string>
  message: Record<Locale, LinkedText>
  accept: Record<Locale, string>
  refuse: Record<Locale, string>
}

export const first: PrivacyStep = {
  title: { 'zh-Hans': '服务协议/隐私政策', en: 'Service Agreement/Privacy Policy' },
  message: {
    'zh-Hans': [
      '\u3000\u3000请你务必审慎阅读、充分理解“Quvimora平台服务协议”和“隐私政策”各条款，包括但不限于：为了更好的向你提供服务，我们需要收集你的设备标识、操作日志等信息用于分析、优化应用性能。\n\u3000\u3000你可阅读',
      { label: '《服务协议》', document: 'agreement' },
      '和',
      { label: '《隐私政策》', document: 'policy' },
      '了解详细信息。如果你同意，请点击下面按钮开始接受我们的服务。',
    ],
    en: [
      '\u3000\u3000Please carefully read and fully understand the terms of the Quvimora Platform Service Agreement and Privacy Policy, including but not limited to: in order to provide you with better services, we need to collect your device identification, operation logs, and other information for analysis and optimization of application performance. You can read ',
      { label: '《Service Agreement》', document: 'agreement' },
      ' and ',
      { label: '《Privacy Policy》', document: 'policy' },
      ' to learn more information. If you agree, please click the button below to begin accepting our services.',
    ],
  },
  accept: { 'zh-Hans': '同意并接受', en: 'Agree' },
  refuse: { 'zh-Hans': '暂不同意', en: 'Disagree' },
}

/** After a refusal. */
export const second: PrivacyStep = {
  title: { 'zh-Hans': '确认提示', en: 'Confirmation prompt' },
  message: {
    'zh-Hans': [
      '\u3000\u3000进入应用前，你需先同意',
      { label: '《Quvimora平台服务协议》', document: 'agreement' },
      '和',
      { label: '《隐私政策》', document: 'policy' },
      '，否则将退出应用。',
    ],
    en: [
      '\u3000\u3000Before entering the application, you need to agree first to ',
      { label: '《Service Agreement》', document: 'agreement' },
      ' and ',
      { label: '《Privacy Policy》', document: 'policy' },
      ', otherwise, the application will exit.',
    ],
  },
  accept: { 'zh-Hans': '同意并继续', en: 'Agree' },
  refuse: { 'zh-Hans': '退出应用', en: 'Exit' },
}
