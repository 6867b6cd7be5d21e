import { beforeEach, expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { mountIn } from '@tests/component'
import { openPage, page, see, tap, waitFor } from '@tests/app'
import { back, open, useAsk } from '.'
import { topLayer } from './hooks'

/** A part of the page on top, which asks for its page. */
const askFromPage = () =>
  mountIn(
    defineComponent((_, { expose }) => {
      expose({ ask: useAsk() })
      return () => h('i')
    }),
  ) as unknown as { ask: ReturnType<typeof useAsk> }

beforeEach(() => openPage('pages/common/questons/index'))

it.each([
  ['确定', true],
  ['取消', false],
])('answers %s with %s', async (button, answer) => {
  const answered = askFromPage().ask({ content: '删除吗？' })
  await see('删除吗？')
  await tap(button)
  expect(await answered).toBe(answer)
  await waitFor(() => expect(page().queryByText('删除吗？')).toBeNull())
})

it('is answered by nobody when the member goes back, is asked anew or leaves the page', async () => {
  const { ask } = askFromPage()
  const closed = ask({ content: '一' })
  await see('一')
  topLayer()?.close()
  expect(await closed).toBeUndefined()

  const first = ask({ content: '二' })
  const second = ask({ content: '三' })
  expect(await first).toBeUndefined()
  await see('三')

  open('pages/common/language/index')
  await see('English')
  back()
  await see('三')
  await openPage('pages/common/language/index')
  expect(await second).toBeUndefined()
  expect(await ask({ content: '四' })).toBeUndefined()
})
