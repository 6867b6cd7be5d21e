import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { createApp, h, type ComponentPublicInstance } from 'vue'
import { openPage, routes } from '../../tests/app'
import CustomAuthentication from './CustomAuthentication.vue'

const HERE = 'pages/product/index'

it.each([
  ['去认证', 0, [HERE, 'pages/common/auth/index']],
  ['取消', 1, [HERE]],
])('after "%s" its owner hears of %i cancellations and %j is open', async (button, cancellations, pages) => {
  await openPage(HERE)
  const onCloseAuthent = vi.fn()
  const app = createApp({ render: () => h(CustomAuthentication, { onCloseAuthent, ref: 'prompt' }) })
  const root = document.body.appendChild(document.createElement('div'))
  const { prompt } = app.mount(root).$refs as Record<string, ComponentPublicInstance & { init: () => void }>
  prompt?.init()
  await userEvent.click(await within(root).findByText(button))
  expect(onCloseAuthent).toBeCalledTimes(cancellations)
  expect(routes()).toEqual(pages)
})
