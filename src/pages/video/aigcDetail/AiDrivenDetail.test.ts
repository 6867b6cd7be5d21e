import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { demo } from '@tests/server'

const video = () =>
  demo().videos.find(({ record }) => record.videoSource === VideoSource.driving && record.taskId)!

const openResult = (record: Partial<AigcTask> = {}) => {
  Object.assign(video().record, record)
  return openPage('pages/video/aigcDetail/AiDrivenDetail', { id: video().id })
}

beforeEach(beSignedIn)

it('shows a figure that speaks, and says that its voice is still being made', async () => {
  await openResult({
    status: VideoStatus.generating,
    mixingGeneratorTime: undefined,
    translateTextContent: '',
  })
  await see(/^生成中 \d+ %$/)
  for (const text of ['AI说话', '快速同步唇形', '英语', '台词原文']) page().getByText(text)
  for (const text of ['AI动作', '台词译文', '视频生成时间', '重新生成'])
    expect(page().queryByText(text)).toBeNull()
  await tap('奥利维亚')
  expect(toastText()).toBe('音色正在生成中，请稍后。')
})

it('shows a figure that moves, made from a picture', async () => {
  const actionSource = 'https://cdn.example/a.mp4'
  await openResult({
    startDriverPerson: 0,
    startDriverAction: 1,
    driverRule: 0,
    actionSource,
    baseVideoUrl: 'a.png',
  })
  await see('AI动作')
  page().getByText('高级唇形')
  for (const text of ['AI说话', '音色', '语言', '台词原文']) expect(page().queryByText(text)).toBeNull()
  expect(page().queryByRole('button', { name: '播放 原素材' })).toBeNull()
  await userEvent.click(page().getByRole('button', { name: '原素材' }))
  await waitFor(() => expect(document.querySelector('.van-image-preview img')).toBeTruthy())
})
