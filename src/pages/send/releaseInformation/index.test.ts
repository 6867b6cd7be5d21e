import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back } from '@/platform/pages/stack'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const SINGLE = 'pages/send/releaseInformation/index'
const MATRIX = 'pages/video/matrix/information/index'

const copied = vi.fn()

beforeEach(() => {
  beSignedIn()
  vi.spyOn(navigator.clipboard, 'writeText').mockImplementation((text) => Promise.resolve(copied(text)))
})

it.each([
  { id: 601, pId: 5011 },
  { videoPublishId: 88, shortVideoId: 300, platform: 'tiktok' },
])('covers the passwords of an account and copies them as they are: %j', async (query) => {
  await openPage(SINGLE, query)
  await see('硅胶小兔拍拍灯 儿童睡眠灯')
  expect(page().getAllByText('tiktok-带橱窗')).toHaveLength(2)
  expect(page().getAllByText('*'.repeat('cosycorner-Pass1'.length))).toHaveLength(2)
  await tap('登录密码')
  await waitFor(() => expect(copied).toHaveBeenLastCalledWith('cosycorner-Pass1'))
  await userEvent.click(page().getByRole('button', { name: '播放' }))
  expect(toastText()).toBe('视频未生成')
})

it('shows the sign-in of the account though the product is refused', async () => {
  server.failNext(API.product.detail, { code: 500 })
  await openPage(SINGLE, { id: 601, pId: 5011 })
  await see('登录密码')
  await tap('重试')
  await see('硅胶小兔拍拍灯 儿童睡眠灯')
})

it.each([SINGLE, MATRIX] as const)('from %s the way back leads to the releases', async (route) => {
  setStorageValue(STORAGE.post, { videoId: 3 })
  await openPage(route, { id: 601, pId: 5011, mixCutId: 695 })
  await see('账号信息')
  back(1, 'user')
  expect(routes()).toEqual(['pages/send/index'])
  await see('按佣金')
  expect(getStorageValue(STORAGE.post)).toBe('')
})

it('shows each account of a task, and takes back a switch that was not saved', async () => {
  await openPage(MATRIX, { mixCutId: 695 })
  await see('cosy.corner')
  await userEvent.click(page().getByRole('tab', { name: /^youtube/ }))
  await see('Cosy Corner TV')
  await see('youtube-带独立站')

  const skip = await waitFor(() => page().getByRole('switch', { name: '以后不在提示' }))
  const isOn = () => skip.getAttribute('aria-checked')
  server.failNext(API.video.learningMatrix.other.setNotShow(true), { code: 500 })
  await userEvent.click(skip)
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(isOn()).toBe('false')
  await userEvent.click(skip)
  await waitFor(() => expect(demo().skipsInformation).toBe(true))
  expect(isOn()).toBe('true')
})

it('has no switch where it was opened from the history', async () => {
  await openPage(MATRIX, { mixCutId: 695, showType: 1 })
  await see('cosy.corner')
  expect(page().queryByText('以后不在提示')).toBeNull()
})
