import { describe, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { userBack } from '@/platform/pages/start'
import { page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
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
    const button = page().getByText('确定')
    props.show = false
    await nextTick()
    button.click()
    await isGone()
    expect(onConfirm).toHaveBeenCalledTimes(2)
  })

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
