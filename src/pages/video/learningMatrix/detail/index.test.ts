import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { userBack } from '@/platform/pages/start'
import type { LearningSummary, MatrixTaskProgress, MatrixTaskResult } from '@/types/learningMatrix'
import { openPage, page, pathsAsked, routes, see, signInAs, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

const DETAIL = 'pages/video/learningMatrix/detail/index'
const TASK = 691
const { matrixDetail, progress } = API.video.learningMatrix.other

beforeEach(() => signInAs('emma'))

const account = (id: number, platform: string, more: Partial<MatrixTaskResult>): MatrixTaskResult => ({
  id,
  platform,
  shortVideoAccountId: id,
  title: `for ${platform}`,
  ...more,
})
const answer = (matrixTaskAccountList: MatrixTaskResult[], more?: Partial<LearningSummary>) =>
  server.failNext(matrixDetail(TASK), { data: { id: TASK, status: 1, matrixTaskAccountList, ...more } })
const report = (id: number, data: MatrixTaskProgress) => server.failNext(progress(id), { data })

it('follows the video of the chosen account, and shows it once it is made', async () => {
  const made = { status: 2, videoFinalUrl: 'https://x.example/a.mp4', showPublishButton: true } as const
  const others = [account(2, 'youtube', made), account(3, 'facebook', { status: 3, rate: -1 })]
  answer([account(1, 'tiktok', { status: '1' }), ...others])
  report(1, { status: 1, progress: 40 })
  const paths = pathsAsked()
  await openPage(DETAIL, { cutId: TASK })
  await see('生成中 40 %')
  expect(page().queryByLabelText('播放')).toBeNull()

  await tap('facebook')
  await see('生成失败')
  await tap('youtube')
  await see('for youtube')
  page().getByLabelText('播放')
  expect(page().queryByText(/^生成/)).toBeNull()
  expect(paths.filter((path) => path !== progress(1))).toEqual([matrixDetail(TASK)])

  report(1, { status: 2 })
  answer([account(1, 'tiktok', made), ...others], { status: 2, generatorTime: '2027-01-02 10:00' })
  await tap('tiktok')
  await see('2027-01-02 10:00')
  page().getByLabelText('播放')
  expect(paths.filter((path) => path === matrixDetail(TASK))).toHaveLength(2)

  await tap('发布')
  await waitFor(() => expect(routes()).toEqual([DETAIL, 'pages/video/learningMatrix/setPost/index']))
})

it('tells what a finished task was made of, and leads back to the creations', async () => {
  const paths = pathsAsked()
  await openPage(DETAIL, { cutId: TASK })
  for (const text of ['带货商品', '原视频', '选择再创的元素', '视频生成时间', '任务ID', '参与账号'])
    await see(text)
  // Those of the other shots are drawn once they come near.
  page().getByText(/^tiktok-.+\(.+\/.+\)$/)
  expect(paths.filter((path) => path.includes('/progress/'))).toEqual([])
  userBack()
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
})

it('leaves out what there is not', async () => {
  const line = { platform: 'tiktok', nickName: 'Emma', siteName: 'null', lastLanguageName: '' }
  answer([], {
    status: 2,
    publishType: 2,
    sourceVideoType: 3,
    shouldPrice: 0,
    payType: 4,
    matrixTaskShotList: [{ id: 1, matrixTaskShotTextList: [{ id: 1, matrixAccountInfo: line }] }],
  })
  await openPage(DETAIL, { cutId: TASK })
  for (const text of ['引流', 'tiktok-Emma', '镜头组(1)']) await see(text)
  for (const text of ['带货商品', '原视频', '视频连接', '制作费用', '支付方式', '音色', '数字人'])
    expect(page().queryByText(text)).toBeNull()
})
