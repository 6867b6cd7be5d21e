import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { GeneratorType, VideoStatus } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, signFiles } from '@tests/server'

const INPUT = 'pages/video/imageToImage/index'
const PROGRESS = 'pages/video/textToImage/imageGeneration/index'
const HINT = '请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。'

const record = () => demo().pictures[0]!.record
const materials = () => demo().materials.filter(({ kind }) => kind === 'PIC')
const urls = (...indexes: number[]) => indexes.map((index) => materials()[index]!.url)
const press = async (name: string | RegExp) =>
  userEvent.click(await waitFor(() => page().getByRole('button', { name })))

beforeEach(async () => {
  beSignedIn()
  const draft = { generatorType: GeneratorType.imageToImage, status: VideoStatus.making }
  // As the server writes what is not there yet.
  Object.assign(draft, { referencePicList: null, prompt: null })
  demo().pictures.unshift({ id: 7, name: { zh: '夜灯', en: '' }, shows: 'serum', record: draft })
  await openPage(INPUT, { id: 7 })
})

it('begins with the two pictures that were picked last, and describes what becomes of them', async () => {
  await see('0 / 360')
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('请选择参考图'))
  await press('添加参考图')
  for (const index of [0, 1, 2]) await press(materials()[index]!.title.zh)
  await waitFor(() => expect(record().referencePicList).toEqual(urls(1, 2)))
  await tap('取消')
  expect(page().queryByLabelText('添加参考图')).toBeNull()
  await press('删除 参考图 1')
  await waitFor(() => expect(record().referencePicList).toEqual(urls(2)))

  await fill(HINT, '放到窗边')
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
  await see('参考图')
  expect(record()).toMatchObject({ prompt: '放到窗边', referencePicList: urls(2) })
})

it('takes a picture once, though the server signs its address anew with each answer', async () => {
  signFiles()
  for (const picture of Array(2).fill(materials()[0]!.title.zh) as string[]) {
    await press('添加参考图')
    await press(picture)
    await waitFor(() => page().getByLabelText('参考图 1'))
    await tap('取消')
  }
  expect(page().queryByLabelText('参考图 2')).toBeNull()
})

it('takes pictures of the material library, and keeps what was typed meanwhile', async () => {
  await fill(HINT, '放到窗边')
  await press('添加参考图')
  await tap('素材库')
  for (const index of [0, 3])
    await userEvent.click(
      await waitFor(() => page().getByRole('checkbox', { name: materials()[index]!.title.zh })),
    )
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([INPUT]))
  await waitFor(() => page().getByLabelText('参考图 2'))
  expect(record()).toMatchObject({ prompt: '放到窗边', referencePicList: urls(0, 3) })
  expect(page().getByPlaceholderText(HINT)).toHaveProperty('value', '放到窗边')
})
