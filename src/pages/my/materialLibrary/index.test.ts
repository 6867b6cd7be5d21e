import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { reachEnd } from '@tests/intersection'
import { demo, server } from '@tests/server'

const LIBRARY = 'pages/my/materialLibrary/index'
const CALLER = 'pages/common/questons/index'

const video = () => demo().videos[0]!
const titles = (kind: 'VIDEO' | 'PIC') =>
  demo()
    .materials.filter((material) => material.kind === kind)
    .map(({ title }) => title.zh)
const [fan, lipstick] = ['小风扇 街头实拍', '口红旋转展示']

const box = (name: string) => waitFor(() => page().getByRole('checkbox', { name }))
const tick = async (name: string) => userEvent.click(await box(name))
const ticked = () =>
  page()
    .queryAllByRole('checkbox', { checked: true })
    .map((one) => one.getAttribute('aria-label'))

async function search(text: string) {
  await fill('请输入视频标题', text)
  await userEvent.click(page().getByLabelText('搜索'))
}

beforeEach(beSignedIn)

it('shows all that the member keeps, by day and kind', async () => {
  await openPage(LIBRARY)
  await see(titles('VIDEO')[0]!)
  expect(page().queryByText(titles('VIDEO').at(-1)!)).toBeNull()
  reachEnd()
  await see(titles('VIDEO').at(-1)!)
  const days = page()
    .getAllByRole('heading', { level: 2 })
    .map((day) => day.textContent)
  expect(days).toContain(demo().materials[0]!.time.slice(0, 10))
  expect(new Set(days).size).toBe(days.length)
  expect(page().queryAllByRole('checkbox')).toEqual([])
  expect(page().queryByText('确定')).toBeNull()
  await tap('图片')
  await see(titles('PIC')[0]!)
  expect(page().queryByText(fan)).toBeNull()
})

it('shows the materials of all days but one whose list is missing', async () => {
  const material = { id: 1, url: 'a.png', title: 'A' }
  const data = [
    { dateGroup: '2027-01-02', memberMaterialList: null },
    { dateGroup: '2027-01-01', memberMaterialList: [material] },
  ]
  server.failNext(API.my.materialList, { data })
  await openPage(LIBRARY)
  await see('A')
})

it('lets as many be picked as are wanted, and remembers them through a search', async () => {
  await openPage(LIBRARY, { type: 2, number: 2, pageUrl: 'setCamera' })
  const mayGoOn = () => page().getByRole('button', { name: '确定' }).getAttribute('aria-disabled') === 'false'
  expect(mayGoOn()).toBe(false)
  await tick(fan)
  await waitFor(() => expect(mayGoOn()).toBe(true))
  await tick(lipstick)
  await tick('雨后花园的味道')
  expect(toastText()).toBe('最多只能选择2个')
  await search('口红')
  await waitFor(() => expect(page().queryByText(fan)).toBeNull())
  expect(ticked()).toEqual([lipstick])
  await tick(lipstick)
  await search('')
  await box(fan)
  expect(ticked()).toEqual([fan])
  await tap('图片')
  await tap('视频')
  await box(fan)
  expect(ticked()).toEqual([])
})

it('goes back once the picks are saved, also those that a search hides', async () => {
  await openPage(CALLER)
  open(LIBRARY, { type: 0, number: 1, id: video().id, pageUrl: 'generationText' })
  await tick(fan)
  await search('口红')
  await box(lipstick)
  server.failNext(API.video.aigc.updateDraft, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([CALLER, LIBRARY])
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([CALLER]))
  expect(video().record.useCustomerAudio).toMatch(/mini-fan\.mp4$/)
})

it('offers one kind where only that fits', async () => {
  await openPage(LIBRARY, { type: 1, number: 1, pageUrl: 'tuShengVideo' })
  await tap('图片')
  await see(titles('PIC')[0]!)
  expect(page().queryByText('视频')).toBeNull()
})
