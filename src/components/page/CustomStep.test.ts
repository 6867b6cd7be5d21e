import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { VideoType } from '@/types/video'
import CustomStep from './CustomStep.vue'

const own = [
  { value: 1, key: 'drainage' },
  { value: 4, key: 'setProfile' },
] as const

const labels = () =>
  page()
    .getAllByRole('button')
    .map((step) => step.textContent?.trim())
const current = () => page().queryByRole('button', { current: 'step' })?.textContent?.trim()

it.each([
  [
    'a video of one’s own',
    { step: 3 },
    ['上传视频', '选择音色', '语言文案', '添加素材', '背景音乐'],
    '选择音色',
  ],
  [
    'a figure video',
    { videoType: VideoType.figure, step: 2 },
    ['选择形像', '选择音色', '语言文案', '添加素材', '背景音乐'],
    '语言文案',
  ],
  [
    'a matrix task',
    { videoType: VideoType.mixCut },
    ['发布目标', '选择账号', '设置镜头', '选择音色'],
    '发布目标',
  ],
  [
    'the learning matrix',
    { videoType: VideoType.learningMatrix, step: 5 },
    ['发布目标', '选择账号', '设置镜头'],
    undefined,
  ],
  ['its shots', { videoType: VideoType.shots, step: 6 }, ['设置镜头', '选择形象', '添加素材'], '添加素材'],
  ['a list of the page', { stepList: own, step: 4 }, ['引流授权', '设置资料'], '设置资料'],
])('shows the steps of %s', (_, props, steps, marked) => {
  mountIn(CustomStep, props)
  expect(labels()).toEqual(steps)
  expect(current()).toBe(marked)
})

it('follows its flow and step, and only tells of taps', async () => {
  const onCbStep = vi.fn()
  const props = reactive({ videoType: 0, step: 1, onCbStep })
  mountIn(CustomStep, props)
  await tap('语言文案')
  expect(onCbStep).toHaveBeenCalledWith(2)
  expect(current()).toBe('上传视频')
  Object.assign(props, { videoType: VideoType.mixCut, step: 4 })
  await waitFor(() => expect(current()).toBe('选择音色'))
})
