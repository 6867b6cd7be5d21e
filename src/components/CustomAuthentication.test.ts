import { expect, it, vi } from 'vitest'
import { openPage, routes, tap } from '../../tests/app'
import { mountIn } from '../../tests/component'
import CustomAuthentication from './CustomAuthentication.vue'

const HERE = 'pages/product/index'

it.each([
  ['去认证', 0, [HERE, 'pages/common/auth/index']],
  ['取消', 1, [HERE]],
])('after "%s" its owner hears of %i cancellations and %j is open', async (button, cancellations, pages) => {
  await openPage(HERE)
  const onCloseAuthent = vi.fn()
  mountIn(CustomAuthentication, { onCloseAuthent }).init()
  await tap(button)
  expect(onCloseAuthent).toHaveBeenCalledTimes(cancellations)
  expect(routes()).toEqual(pages)
})
