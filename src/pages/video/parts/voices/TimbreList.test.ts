/*
 * Mounts the voice list by itself over an open page, backed by the demo server, and drives it as
 * its parent would. Each test hands in callbacks, calls the exposed `checkTimbre` with the tab to
 * begin with, and then taps voices. What counts is which voices end up marked and what the
 * callbacks were told.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { demo, server } from '@tests/server'
import TimbreList from './TimbreList.vue'

const FRENCH = 157

// The list needs a real page beneath it: the last test leaves that page for another one and comes
// back.
beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
})

const marked = () =>
  page()
    .queryAllByRole('radio', { checked: true })
    .map((tile) => tile.textContent)
const tabs = () =>
  page()
    .queryAllByRole('tab')
    .map((tab) => tab.textContent)

it('begins with the tab that the record names, or with the first one', async () => {
  const opened = vi.fn()
  const list = mountIn(TimbreList, { timbreId: 505, onSelectTimbreType: opened })
  await waitFor(() => expect(tabs()).toEqual(['我的音色', '热情带货', '温暖旁白', '本地口音', '自定义']))
  // The tabs are known by now, yet none is opened until `checkTimbre` names one.
  expect(opened).not.toHaveBeenCalled()
  list.checkTimbre(22)
  await waitFor(() => expect(marked()).toEqual(['奥利维亚']))
  // A tab is already open, so a second call changes nothing and 22 stays the only one reported.
  list.checkTimbre(21)
  expect(opened.mock.calls).toEqual([[22]])
})

it('leaves out the voices used lately when there are none, and can try again', async () => {
  // With no voices used lately their tab is dropped, which leaves four tabs instead of five.
  demo().usedVoices = []
  server.failNext(API.video.typeClass(1), { code: 500 })
  // A record without a voice.
  mountIn(TimbreList).checkTimbre(0)
  // The failed categories kept the tabs from showing. The retry loads them, and since 0 names no
  // tab, the first of those left is opened.
  await tap('重试')
  await see('露比')
  expect(tabs()).toEqual(['热情带货', '温暖旁白', '本地口音', '自定义'])
})

it('checks each voice for a task, of which one is left', async () => {
  const task = demo().mixCutTasks.find(({ accounts }) =>
    accounts.some(({ languageId }) => languageId === FRENCH),
  )!
  const chosen = vi.fn()
  const checkPath = API.video.matrix.checkTimbre(task.id)
  mountIn(TimbreList, { checkPath, onSelectTimbre: chosen }).checkTimbre(21)

  // A single voice that is refused leaves nothing, so the choice that is reported is empty.
  await tap('麦克斯 · 限时抢购专用的高能量快节奏男声')
  await waitFor(() => expect(chosen).toHaveBeenLastCalledWith([]))
  expect(toastText()).toBe('暂不支持')

  await tap('露比')
  await waitFor(() => expect(chosen).toHaveBeenLastCalledWith([501]))
  // 503 is added to 501, and confirming lets the newer one take its place: [501, 503] becomes
  // [503].
  await tap('米娅')
  await tap('确认')
  await waitFor(() => expect(chosen).toHaveBeenLastCalledWith([503]))
  expect(marked()).toEqual(['米娅'])

  // A check that fails tells nothing about the voice, so the choice from before has to stay
  // marked.
  server.failNext(API.video.matrix.checkTimbre(task.id), { code: 500 })
  await tap('杰克')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await waitFor(() => expect(marked()).toEqual(['米娅']))
  // Tapping the marked voice takes it off again.
  await tap('米娅')
  await waitFor(() => expect([marked(), chosen.mock.lastCall]).toEqual([[], [[]]]))
})

it('lets only members with an authorized portrait record a voice', async () => {
  const { detail } = demo()
  const add = vi.fn()
  mountIn(TimbreList, { onAddTimbre: add }).checkTimbre(-1)
  const tapAdd = async () => (await waitFor(() => page().getByLabelText('添加'))).click()
  await tapAdd()
  await tap('去授权')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/face/index'))
  expect(add).not.toHaveBeenCalled()
  back()
  // Changes the member in the demo data, after which the same button calls `onAddTimbre` instead
  // of asking for the portrait.
  Object.assign(detail, { authImg: 'https://x/face.png', verifyVideoUrl: 'https://x/face.mp4' })
  await tapAdd()
  await waitFor(() => expect(add).toHaveBeenCalled())
})
