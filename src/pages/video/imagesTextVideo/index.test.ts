import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { VideoSource, VideoStatus } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, stopTime, tap, toastText, waitFor } from '@tests/app'
import { demo } from '@tests/server'

const INPUT = 'pages/video/imagesTextVideo/index'
const PROGRESS = 'pages/video/imagesTextVideo/videoGeneration'

it('scenes are described and deleted, become a video without pictures, and are described anew', async () => {
  stopTime()
  beSignedIn()
  const sceneList = ['', '海边', ''].map((sceneInfo, index) => ({ sceneIndex: index + 1, sceneInfo }))
  const draft = { videoSource: VideoSource.imagesAndText, status: VideoStatus.making, sceneList }
  const video = { id: 7, name: { zh: '海边', en: '' }, product: 'mini-fan', record: draft }
  demo().videos.unshift(video)

  await openPage(INPUT, { id: 7 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请填写场景描述'))
  await userEvent.click((await waitFor(() => page().getAllByText('请选择场景模板')))[0]!)
  await tap('产品特写')
  expect(page().getAllByText(/^当前所选场景提示词模板/)).toHaveLength(1)
  await userEvent.click(page().getAllByText('删除')[2]!)
  await tap('确认')
  await waitFor(() => expect(page().queryByText('场景3')).toBeNull())
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
  await see(/^生成中 \d+ %$/)
  expect(video.record.sceneList).toMatchObject([
    { sceneInfo: expect.stringMatching(/^柔和/) },
    { sceneInfo: '海边' },
  ])

  Object.assign(video.record, { status: VideoStatus.generated })
  await openPage(PROGRESS, { id: 7 })
  await tap('重新编辑')
  await waitFor(() => expect(routes()).toEqual([INPUT]))
  await see('场景2')
})
