import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

const DETAIL = 'pages/send/list/detail/index'
const TEXT = '长'.repeat(61)

beforeEach(beSignedIn)

it('tells for each account what became of the release, and why it failed', async () => {
  await openPage(DETAIL, { vId: 88 })
  await see('发布失败')
  expect(page().getAllByText('已发布')).toHaveLength(2)
  await see('"1"个账号已经发布，"0"个账号正在发布中，"1"个账号发布失败')
  await see(/平台授权已过期/)
  await tap('Youtube')
  await waitFor(() => expect(page().queryByText(/平台授权已过期/)).toBeNull())
})

it('folds a text of more than 60 characters for each platform anew, and keeps the first submission time', async () => {
  const platform = (name: string, shortVideoDesc: string, createTime: string) => ({
    platform: name,
    shortVideoDesc,
    createTime,
    yfbNum: 0,
    fbzNum: 2,
    fbsbNum: 1,
  })
  const data = {
    videoPublishPlatformDetail: [
      platform('tiktok', TEXT, '2027-01-01 08:00:00'),
      platform('youtube', TEXT.slice(1), '2027-01-02 09:00:00'),
    ],
  }
  server.failNext(API.send.myPublishDetail, { data })
  await openPage(DETAIL, { vId: 88 })
  await tap('展开')
  await see(new RegExp(TEXT))
  await userEvent.click(page().getByRole('tab', { name: 'Youtube' }))
  await see(TEXT.slice(1))
  expect(page().queryByText('展开')).toBeNull()
  await see('提交时间：2027-01-01 08:00:00')
  await userEvent.click(page().getByRole('tab', { name: 'Tiktok' }))
  await see('展开')
  expect(page().queryByText(/个账号/)).toBeNull()
})

it('asks again for a release that did not come', async () => {
  server.failNext(API.send.myPublishDetail, { code: 500 })
  await openPage(DETAIL, { vId: 88 })
  await tap('重试')
  await see('cosy.corner')
})
