import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo } from '@tests/server'

const INPUT = 'pages/video/videoElementReplacement/index'
const PROGRESS = 'pages/video/videoElementReplacement/videoGeneration'

it('a product is replaced in a video, and the video made again', async () => {
  beSignedIn()
  const record: Omit<AigcTask, 'id'> = { videoSource: VideoSource.replacement, status: VideoStatus.making }
  const { videos, materials } = demo()
  videos.unshift({ id: 7, name: { zh: '新耳机', en: '' }, product: 'earbuds', record })
  const touch = async (name: string) => userEvent.click(await waitFor(() => page().getByLabelText(name)))
  const pick = async (kind: 'VIDEO' | 'PIC', place: string) => {
    const material = materials.find((one) => one.kind === kind)!
    await touch(`添加${place}`)
    await touch(material.title.zh)
    await tap('取消')
    return material
  }

  await openPage(INPUT, { id: 7 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择参考视频'))
  const stored = bodiesAt(API.video.aigc.updateConfig)
  const video = await pick('VIDEO', '参考视频')
  await waitFor(() => expect(record.baseVideoUrl).toBe(video.url))
  expect(stored[0]).toMatchObject({ firstImg: '', lastImg: '', referencePicList: [], replaceSource: '' })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请输入场景描述'))
  const [field] = page().getAllByPlaceholderText(/^请输入视频生成的提示词/)
  await fill(field!.getAttribute('placeholder')!, '换成白色耳机')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择替换类型视频'))
  const picture = await pick('PIC', '替换类型的图片')
  await tap('商品')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
  await see('换成白色耳机')
  expect(record).toMatchObject({ replaceType: 2, replaceSource: picture.url, status: VideoStatus.generating })

  videos[0]!.job!.begun = 0
  await openPage(PROGRESS, { id: 7 })
  await see('去配音')
  await tap('重新生成')
  await see(/^生成中 \d+ %$/)
})
