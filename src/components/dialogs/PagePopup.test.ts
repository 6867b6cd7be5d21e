import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive, ref } from 'vue'
import { catchBack, open, useAsk } from '@/platform/pages'
import { openPage, see, waitFor } from '@tests/app'
import { mountIn, take, topPage } from '@tests/component'
import PagePopup from './PagePopup.vue'

beforeEach(() => openPage('pages/common/questons/index'))

const main = () => topPage().querySelector('main')!
const hasKeys = (part: Element) => waitFor(() => expect(document.activeElement).toBe(part))

it('gives the keys back to what had them, but not to a field, whose keyboard would open', async () => {
  const popup = reactive({ show: false })
  mountIn(PagePopup, popup)
  const turn = async (show: boolean) => {
    popup.show = show
    await nextTick(nextTick)
  }
  for (const name of ['button', 'input']) {
    const opener = main().appendChild(document.createElement(name))
    opener.focus()
    await turn(true)
    await hasKeys(topPage().querySelector('[role=dialog]')!)
    await turn(false)
    expect(document.activeElement === opener).toBe(name === 'button')
  }
})

it('takes the keys from no field of a page that lies above its own', async () => {
  const popup = reactive({ show: false })
  mountIn(PagePopup, popup)
  open('pages/common/policy/index')
  const field = await waitFor(() => main().appendChild(document.createElement('input')))
  field.focus()
  popup.show = true
  await nextTick(nextTick)
  expect(document.activeElement).toBe(field)
})

it('is closed by Escape, which closes no page', async () => {
  const [leave, close] = [vi.fn(), vi.fn()]
  take(() => catchBack(ref(true), leave))
  await userEvent.keyboard('{Escape}')
  expect(leave).not.toHaveBeenCalled()
  mountIn(PagePopup, { show: true, 'onUpdate:show': close })
  await userEvent.keyboard('{Escape}')
  expect(close).toHaveBeenCalledWith(false)
})

it('leaves the keys to its own field, until a question covers both it and its page', async () => {
  const focus = ({ el }: { el: unknown }) => (el as HTMLElement).focus()
  const withField = () => h(PagePopup, { show: true }, () => h('input', { onVnodeMounted: focus }))
  mountIn(defineComponent(() => withField))
  const field = topPage().querySelector('input')!
  await hasKeys(field)
  expect([main(), field].map((part) => part.closest('[inert]') !== null)).toEqual([true, false])
  void take(useAsk)({ content: '删除吗？' })
  await hasKeys((await see('删除吗？')).closest('[role=dialog]')!)
  expect([main(), field].map((part) => part.closest('[inert]') !== null)).toEqual([true, true])
})
