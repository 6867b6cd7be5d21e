/*
 * Registers the labels for planning, decorating and prompting a live broadcast.
 */
import { addTexts } from '.'

export const liveControlShow = {
  ready: { zh: '播前策划', en: 'Ready' },
  theme: { zh: '播间装修', en: 'Theme' },
  tips: { zh: '播中提示', en: 'Tips' },
}

addTexts({ liveControlShow })
