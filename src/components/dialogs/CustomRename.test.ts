import { expect, it, vi } from 'vitest'
import { DIGITAL_VIDEO, sendInTurn } from '@/common/js/records'
import { API } from '@/config/api'
import { sleep } from '@/platform/sleep'
import { fill, page, pathsAsked, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import CustomRename from './CustomRename.vue'

const row = { id: 7, title: '视频名', name: '矩阵名' }

it.each([
  [3, '视频名', API.video.rename, { id: 7, title: ' 新名 ' }],
  [4, '矩阵名', API.video.matrix.rename, { id: 7, name: ' 新名 ' }],
] as const)('kind %i renames "%s" as typed', async (type, oldName, path, body) => {
  const onCbFun = vi.fn()
  const sent = vi.spyOn(globalThis, 'fetch')
  server.failNext(path, { data: null })
  mountIn(CustomRename, { type, onCbFun }).init(row, 2)
  await page().findByDisplayValue(oldName)
  await fill('请输入', ' 新名 ')
  await tap('确定')
  await waitFor(() => expect(onCbFun).toHaveBeenCalledWith({ type, index: 2, title: ' 新名 ' }))
  expect(JSON.parse(sent.mock.lastCall?.[1]?.body as string)).toEqual(body)
  expect(toastText()).toBe('修改成功')
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
})

it('sends the new name once earlier saves of the record have ended', async () => {
  const paths = pathsAsked()
  let answer = () => {}
  const earlier = sendInTurn(DIGITAL_VIDEO, row.id, () => new Promise<void>((resolve) => (answer = resolve)))
  mountIn(CustomRename, { type: 3 }).init(row, 0)
  await tap('确定')
  await sleep(50)
  expect(paths).toEqual([])
  answer()
  await earlier
  await waitFor(() => expect(paths).toEqual([API.video.rename]))
})

it('keeps the dialog and the typed name when nothing is typed or the server refuses', async () => {
  const onCbFun = vi.fn()
  mountIn(CustomRename, { type: 4, onCbFun }).init({ id: 7 }, 0)
  await tap('确定')
  expect(toastText()).toBe('请输入名称')
  server.failNext(API.video.matrix.rename, { code: 500 })
  await fill('请输入', '新名')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(page().getByDisplayValue('新名')).toBeTruthy()
  expect(onCbFun).not.toHaveBeenCalled()
})
