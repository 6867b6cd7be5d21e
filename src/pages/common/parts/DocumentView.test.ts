import { fireEvent } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { DOCUMENTS } from '@/config/documents'
import { openPage, page, tap } from '@tests/app'

const frame = () => [...document.querySelectorAll('.page:not(.covered) object')].at(-1)

it.each([
  ['pages/common/agreement/index', 'zh-CN', DOCUMENTS.agreement['zh-CN']],
  ['pages/common/policy/index', 'en', DOCUMENTS.policy.en],
] as const)('%s shows its document in %s', async (route, lan, address) => {
  await openPage(route, {}, lan)
  expect(frame()?.getAttribute('data')).toBe(address)
})

it('a document that cannot be shown is offered in the browser, or tried again', async () => {
  await openPage('pages/common/policy/index')
  fireEvent.error(frame() as Element)
  await page().findByText('在浏览器中打开')
  await tap('重试')
  expect(frame()).toBeDefined()
})
