import { beforeEach, expect, it, vi } from 'vitest'
import { setInFront } from '@/platform/pages/stack'
import { openPage, page, toastText } from '@tests/app'
import { mountIn } from '@tests/component'
import { plugInMicrophone } from '@tests/microphone'
import QuorvexRecordSetTimbre from './QuorvexRecordSetTimbre.vue'

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  vi.useFakeTimers()
})

/** Draws a recorder and tells what its owner hears of it. */
function place(mode: 1 | 2 = 1) {
  const heard: string[] = []
  mountIn(QuorvexRecordSetTimbre, {
    mode,
    onCbClearResult: () => heard.push('clear'),
    onCbPermissionTips: () => heard.push('tips'),
    onCbResult: ({ name }) => heard.push(name.replace(/.*\./, '')),
  })
  return heard
}

const button = () => page().getByText(/按住说话|松手保存/).previousElementSibling!
const finger = (type: string, clientY = 500) =>
  button().dispatchEvent(new PointerEvent(type, { clientY, isPrimary: true, bubbles: true }))
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const isTakeThere = () => page().queryByText('试听') !== null

const KEPT = ['clear', 'tips', 'wav']
const DROPPED = ['clear', 'tips']

it.each([
  ['nothing before half a second', async () => (await pass(499), finger('pointerup')), []],
  ['until the finger leaves', async () => (await pass(3000), finger('pointerup')), KEPT],
  ['80 px further up', async () => (await pass(3000), finger('pointermove', 420), finger('pointerup')), KEPT],
  [
    'nothing from 81 px on',
    async () => (await pass(3000), finger('pointermove', 419), finger('pointerup')),
    DROPPED,
  ],
  ['until the system takes the finger away', async () => (await pass(3000), finger('pointercancel')), KEPT],
  ['until another app comes to the front', async () => (await pass(3000), setInFront(false)), KEPT],
  ['for a minute at most', () => pass(61_000), KEPT],
])('records %s', async (_, go, expected) => {
  const microphone = plugInMicrophone()
  const heard = place()
  finger('pointerdown')
  await go()
  await pass(100)
  setInFront(true)
  expect([heard, isTakeThere(), microphone.isOpen]).toEqual([expected, expected === KEPT, false])
})

it('keeps nothing when the phone opens the microphone after the finger has left', async () => {
  let allow = () => {}
  const microphone = plugInMicrophone(() => new Promise<void>((resolve) => (allow = resolve)))
  const heard = place()
  finger('pointerdown')
  await pass(600)
  finger('pointerup')
  allow()
  await pass(100)
  expect([heard, isTakeThere(), microphone.isOpen]).toEqual([DROPPED, false, false])
})

it('shows the time, and records from tap to tap', async () => {
  plugInMicrophone()
  const heard = place(2)
  finger('pointerdown')
  await pass(1000)
  expect(heard).toEqual([])
  for (const time of ['00:00:00', '00:00:02']) {
    expect(page().getByText(time)).toBeTruthy()
    button().dispatchEvent(new MouseEvent('click'))
    await pass(2200)
  }
  expect(heard).toEqual(KEPT)
})

it.each([
  ['NotAllowedError', '请允许使用或在系统设置中打开麦克风权限'],
  ['NotFoundError', '暂不支持录音'],
])('says why nothing is recorded after a %s', async (name, text) => {
  plugInMicrophone(() => Promise.reject(new DOMException('', name)))
  const heard = place()
  finger('pointerdown')
  await pass(600)
  expect([heard, toastText()]).toEqual([DROPPED, text])
})
