import { beforeEach, expect, it, vi } from 'vitest'
import { ask } from '@/platform/permissions'
import { page } from '@tests/app'
import { mountIn } from '@tests/component'
import QuorvexPopupPermission from './QuorvexPopupPermission.vue'

const shownTitle = () => page().queryByRole('dialog')?.querySelector('strong')?.textContent

function onSystem(agent: string) {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
}

/** Asks for permissions and answers what the member reads after `ms`, before giving an answer. */
async function readDuring(names: string[], ms = 200) {
  let answer = () => {}
  const asked = ask(
    names.map((name) => `android.permission.${name}`),
    () => new Promise<void>((resolve) => (answer = resolve)),
  )
  await vi.advanceTimersByTimeAsync(ms)
  const title = shownTitle()
  answer()
  await asked
  await vi.advanceTimersByTimeAsync(1000)
  return title
}

beforeEach(() => {
  vi.useFakeTimers()
  onSystem('Android')
})

it.each([
  [['CAMERA', 'RECORD_AUDIO'], '摄像机权限使用说明：'],
  [['RECORD_AUDIO', 'READ_MEDIA_VIDEO'], '相册权限使用说明：'],
  [['RECORD_AUDIO'], '录音权限使用说明：'],
  [['ACCESS_FINE_LOCATION'], '权限使用说明：'],
])('explains a request for %j while it lasts', async (names, title) => {
  mountIn(QuorvexPopupPermission).init({ desc: '拍摄视频' })
  expect(await readDuring(names)).toBe(title)
  expect(shownTitle()).toBeUndefined()
  expect(await readDuring(names)).toBeUndefined()
})

it('shows nothing for a request that is answered at once, nor outside Android', async () => {
  const explainer = mountIn(QuorvexPopupPermission)
  explainer.init({ desc: '拍摄视频' })
  expect(await readDuring(['CAMERA'], 199)).toBeUndefined()
  expect(shownTitle()).toBeUndefined()
  onSystem('iPhone')
  explainer.init({ desc: '拍摄视频' })
  expect(await readDuring(['CAMERA'])).toBeUndefined()
})
