import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { userBack } from '@/platform/pages/start'
import type { MaterialKind, PickedMaterial } from '@/types/material'
import { beSignedIn, failVideos, openPage, page, pickFile, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { demo, holdNext, server } from '@tests/server'
import ImgVideoMaterial from './ImgVideoMaterial.vue'

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
})

/** Opens the sheet and gives what is picked in it. */
async function openSheet(kind?: MaterialKind, staysOpen = false) {
  const picked: (PickedMaterial | 'library')[] = []
  const sheet = mountIn(ImgVideoMaterial, {
    staysOpen,
    onChangeUplodImg: (material) => picked.push(material),
    onGoMaterial: () => picked.push('library'),
  })
  await sheet.init(kind)
  return picked
}

const rows = ['本机视频', '本机相册', '素材库', '取消']
const shownRows = () => rows.filter((name) => page().queryByRole('button', { name }))

it.each([
  [undefined, rows, ['VIDEO', 'PIC']],
  ['VIDEO' as const, ['本机视频', '素材库', '取消'], ['VIDEO']],
  ['PIC' as const, ['本机相册', '素材库', '取消'], ['PIC']],
])('offers what the member used lately of kind %s, and the ways to more', async (kind, ways, kinds) => {
  const picked = await openSheet(kind, true)
  await see('常用素材')
  expect(shownRows()).toEqual(ways)
  const { materials } = demo()
  const lately = materials.filter((material) => kinds.includes(material.kind)).slice(0, 10)
  for (const { title } of lately) await userEvent.click(page().getByLabelText(title.zh))
  expect(picked).toMatchObject(lately.map(({ url, kind: classify }) => ({ url, classify })))
  await tap('素材库')
  expect(picked.at(-1)).toBe('library')
  await waitFor(() => expect(shownRows()).toEqual([]))
})

it('plays a video without picking it, and closes with a pick', async () => {
  const picked = await openSheet('VIDEO')
  await userEvent.click((await waitFor(() => page().getAllByLabelText('播放')))[0]!)
  expect(picked).toEqual([])
  await userEvent.dblClick(page().getByLabelText('小风扇 街头实拍'))
  expect(picked).toHaveLength(1)
  await waitFor(() => expect(shownRows()).toEqual([]))
})

it('stores a file of the phone, and can be asked again when that fails', async () => {
  failVideos()
  const picked = await openSheet('VIDEO')
  server.failNext(API.common.cosSignUpload, { code: 500 })
  await tap('本机视频')
  await pickFile('video', 'lamp.mp4')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await tap('本机视频')
  await pickFile('video', 'lamp.mp4')
  await waitFor(() => expect(toastText()).toBe('上传成功'))
  expect(picked).toMatchObject([{ name: 'lamp.mp4', classify: 'VIDEO' }])
})

/** A video was picked on the phone, and is stored once `answer` is called. */
async function beginUpload() {
  failVideos()
  const picked = await openSheet('VIDEO')
  const answer = holdNext(API.common.cosSignUpload)
  await tap('本机视频')
  await pickFile('video', 'lamp.mp4')
  await waitFor(() => expect(notices.loading?.text).toBe('0%'))
  return { picked, answer }
}

it('gives up an upload when it is closed', async () => {
  const { picked } = await beginUpload()
  await userEvent.click(await see('取消'))
  await waitFor(() => expect(notices.loading).toBeUndefined())
  expect(picked).toEqual([])
})

it("asks before the phone's back key gives up what may have been filmed just now", async () => {
  const { picked, answer } = await beginUpload()
  userBack()
  await tap('直接退出')
  await waitFor(() => expect(shownRows()).toEqual([]))
  answer()
  expect([picked, notices.loading]).toEqual([[], undefined])
})

it('asks nothing more once that is stored', async () => {
  const { picked, answer } = await beginUpload()
  userBack()
  await see(/录制的内容还没有保存/)
  answer()
  await waitFor(() => expect(picked).toHaveLength(1))
  await waitFor(() => expect(page().queryByText(/录制的内容还没有保存/)).toBeNull())
})

it('stays closed when the server refuses', async () => {
  server.failNext(API.video.aigc.lastList('-1', 10), { code: 500 })
  await openSheet()
  expect(shownRows()).toEqual([])
  expect(toastText()).toBe('服务器繁忙，请稍后再试')
})
