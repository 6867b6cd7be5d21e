/*
 * Mounts four dialogs and taps through them, watching which events reach their owner. The plain
 * warning leaves closing to its owner through `show`, while the others are opened by calling
 * `init` on the mounted component. A dialog may linger after it is told to close, so the tests
 * that count events after closing wait until it is gone.
 */
import { describe, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { userBack } from '@/platform/pages/start'
import { openPage, page, routes, tap, waitFor } from '../../tests/app'
import { mountIn } from '../../tests/component'
import CustomFaceAuth from './CustomFaceAuth.vue'
import CustomPopupAlert, { type AlertInfo } from './CustomPopupAlert.vue'
import CustomReturn from './CustomReturn.vue'
import WarnDialog from './WarnDialog.vue'

const isGone = () => waitFor(() => expect(page().queryByRole('dialog')).toBeNull())

describe('warning dialog', () => {
  it('stays open until its owner closes it, and then hears no further tap', async () => {
    const onConfirm = vi.fn()
    const props = reactive({ show: true, content: '请稍后', onConfirm })
    mountIn(WarnDialog, props)
    await tap('确定')
    await tap('确定')
    expect(onConfirm).toHaveBeenCalledTimes(2)
    // Taken while the dialog is open, so that the late click below goes to the same button even
    // when the dialog is on its way out.
    const button = page().getByText('确定')
    props.show = false
    await nextTick()
    button.click()
    await isGone()
    expect(onConfirm).toHaveBeenCalledTimes(2)
  })

  // Both events are counted in each row, so a back key that cancels must not report a close as
  // well, nor the other way round.
  it.each([
    ['cancels', {}, { cancel: 1, close: 0 }],
    ['only closes where cancelling gives something up', { backCloses: true }, { cancel: 0, close: 1 }],
    ['only closes where nothing can be cancelled', { showCancel: false }, { cancel: 0, close: 1 }],
  ])("the phone's back key %s", (_, own, told) => {
    const onCancel = vi.fn()
    const onClose = vi.fn()
    mountIn(WarnDialog, { show: true, ...own, onCancel, 'onUpdate:show': onClose })
    userBack()
    expect(onCancel).toHaveBeenCalledTimes(told.cancel)
    expect(onClose).toHaveBeenCalledTimes(told.close)
  })
})

describe('question', () => {
  it('hands back the very object it was asked with', async () => {
    const onCbConfirm = vi.fn()
    const onCbCancel = vi.fn()
    const alert = mountIn(CustomPopupAlert, { onCbConfirm, onCbCancel })
    const first = { type: 1, dialogContent: '删除吗？' }
    const second = { type: 2, dialogTitle: '注意', dialogContent: '离开吗？', dialogConfirmText: '离开' }
    alert.init(first)
    alert.init(second)
    await page().findByText('注意')
    expect(page().queryByText('删除吗？')).toBeNull()
    await tap('离开')
    await isGone()
    // Compared by identity, so an equal copy would fail. An owner can thus put fields of its own
    // on a question and find them in the answer, as `step` is used below.
    expect(onCbConfirm.mock.lastCall?.[0]).toBe(second)
    alert.init(first)
    await tap('取消')
    expect(onCbCancel.mock.lastCall?.[0]).toBe(first)
  })

  it('shows progress in place, with one button', async () => {
    const alert = mountIn(CustomPopupAlert)
    alert.init({ showClose: false, dialogContent: '下载进度0%' })
    const dialog = await page().findByRole('dialog')
    alert.updateContent('下载进度42%')
    await page().findByText('下载进度42%')
    // The same element as before: the text has changed inside the open dialog, and no new one has
    // taken its place.
    expect(page().getByRole('dialog')).toBe(dialog)
    expect(page().queryByText('取消')).toBeNull()
  })

  // Here `init` runs while the first answer is still being handled, so the closing of the first
  // question must not take the second along.
  it('can be followed by the next one from the answer', async () => {
    const alert = mountIn(CustomPopupAlert, {
      onCbConfirm: ({ step }: AlertInfo) => step === 1 && alert.init({ step: 2, dialogContent: '第二问' }),
    })
    alert.init({ step: 1, dialogContent: '第一问' })
    await tap('确定')
    await page().findByText('第二问')
  })
})

// The last row leaves with the back key. Its empty name matches neither event, so both are
// expected zero times.
it.each([
  ['保存', 'onCbSaveReturn'],
  ['直接退出', 'onCbCloseReturn'],
  ['', ''],
])('a draft is left by the button "%s"', async (button, told) => {
  const events = { onCbSaveReturn: vi.fn(), onCbCloseReturn: vi.fn() }
  mountIn(CustomReturn, events).init()
  await page().findByText('是否保存草稿？直接退出不会保存已编辑内容。')
  if (button) await tap(button)
  else userBack()
  await isGone()
  for (const [name, event] of Object.entries(events))
    expect(event).toHaveBeenCalledTimes(name === told ? 1 : 0)
})

it('a member without portrait authorization is led to the page that records it', async () => {
  await openPage('pages/common/agreement/index')
  mountIn(CustomFaceAuth).init()
  await tap('去授权')
  expect(routes()).toEqual(['pages/common/agreement/index', 'pages/common/face/index'])
})
