/*
 * Registers the button labels that lead on from messages.
 */
import { addTexts } from '.'

export const messagePage = {
  order: { zh: '查看订单', en: 'View orders' },
  publish: { zh: '去发布', en: 'Go to publish' },
  check: { zh: '去查看', en: 'Go and check' },
}

addTexts({ messagePage })
