import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import type { MemberTaskProcess, StartedTask } from '../src/types/home'
import type { MaterialDateGroup } from '../src/types/material'
import type { ProductItem } from '../src/types/product'
import type { PublishableVideo, VideoPublish } from '../src/types/videoPublish'
import { call } from '../tests/call'
import { server } from '../tests/server'
import { LASTS } from './jobs'

it('hands out each product once over the pages, the best-selling first', async () => {
  const all: ProductItem[] = []
  for (const pageNum of [1, 2, 3, 4]) {
    const { data = [], total } = await call<ProductItem[]>(API.home.hotSale, { pageNum, pageSize: 10 })
    expect(total).toBe(30)
    all.push(...data)
  }
  expect(new Set(all.map((row) => row.productId)).size).toBe(30)
  const sold = all.map((row) => row.accumulatedSalesNum ?? 0)
  expect(sold).toEqual([...sold].sort((a, b) => b - a))
})

it.each([
  ['蘑菇', 1],
  [' MUSHROOM ', 1],
  ['qv20251', 1],
  ['', 30],
  ['no such thing', 0],
])('finds by title in either language or by code: "%s"', async (searchKeyword, total) => {
  expect((await call(API.home.hotSale, { pageNum: 1, pageSize: 10, searchKeyword })).total).toBe(total)
})

it("answers in the phone's language, unless the member has chosen one", async () => {
  const isEnglish = async () => {
    const { data = [] } = await call<ProductItem[]>(API.home.hotSale, { pageSize: 1 }, 'en-US,en;q=0.9')
    return /^[ -~]+$/.test(data[0]?.title ?? '')
  }
  expect(await isEnglish()).toBe(true)
  await call(`${API.common.updateMemberLangAndCountry}?language=zh-CN`)
  expect(await isEnglish()).toBe(false)
  await call(`${API.common.updateMemberLangAndCountry}?language=auto`)
  expect(await isEnglish()).toBe(true)
})

it('pages by materials, not by their days, and a day that spans two pages comes twice', async () => {
  const load = (body: object) => call<MaterialDateGroup[]>(API.my.materialList, { pageSize: 10, ...body })
  const pages = [await load({ pageNum: 1, type: 'VIDEO' }), await load({ pageNum: 2, type: 'VIDEO' })]
  expect(pages.map(({ total }) => total)).toEqual([14, 14])
  const [first = [], second = []] = pages.map(({ data = [] }) => data)
  expect(first.at(-1)?.dateGroup).toBe(second[0]?.dateGroup)
  const ids = [first, second].map((groups) =>
    groups.flatMap(({ memberMaterialList = [] }) => memberMaterialList.map(({ id }) => id)),
  )
  expect(ids.map((list) => list.length)).toEqual([10, 4])
  expect(new Set(ids.flat()).size).toBe(14)
  expect((await load({ title: '口红', type: 'PIC' })).total).toBe(1)
})

it('keeps what the member adds to the selection', async () => {
  const [top] = (await call<ProductItem[]>(API.home.hotSaleTop, { platform: 'tiktok' })).data ?? []
  expect(top?.selectFlag).toBe(0)
  await call(API.home.addSelect, { productIds: [top?.productId] })
  const again = (await call<ProductItem[]>(API.home.hotSaleTop, { platform: null })).data ?? []
  expect(again[0]).toEqual({ ...top, selectFlag: 1 })
  expect((await call(API.home.addSelect, { productIds: [1] })).code).not.toBe(0)
})

it('counts a completed warm-up run once', async () => {
  const accounts = async () => (await call<MemberTaskProcess[]>(API.home.getMemberTaskProcessInfo)).data ?? []
  const [account] = await accounts()
  const start = { shortVideoAccountId: account?.shortVideoAccountId }
  const first = (await call<StartedTask>(API.home.saveMemberTask, { ...start, cloudPhoneId: null })).data
  expect(first?.url).toBeUndefined()
  const run = (await call<StartedTask>(API.home.saveMemberTask, { ...start, ...first })).data
  expect(run?.url).toBeTruthy()
  for (const status of [2, 2, 3])
    await call(API.home.updateMemberTask, { id: run?.id, status, taskLifetime: 1 })
  expect((await accounts())[0]).toMatchObject({ status: 1, searchDays: (account?.searchDays ?? 0) + 1 })
})

it('serves parts of a clip, as phones ask for them', async () => {
  const clip = `${server.world.base}/media/clips/mushroom-lamp.mp4`
  const reply = await server.fetch(new Request(clip, { headers: { range: 'bytes=0-1' } }))
  expect(reply.status).toBe(206)
  expect(reply.headers.get('content-type')).toBe('video/mp4')
  expect((await reply.arrayBuffer()).byteLength).toBe(2)
})

it('makes a video of what its picture shows, and shows that among the releases', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { data: id } = await call<number>('/aigc/save/6', {})
  const makeFrom = async (picture: string) => {
    const firstImg = `${server.world.base}/media/pictures/${picture}.webp`
    await call(API.video.aigc.submitTask, { shortVideoId: id, firstImg })
    vi.setSystemTime(Date.now() + LASTS)
    return (await call<PublishableVideo[]>(API.send.list, {})).data?.[0]
  }
  await makeFrom('mushroom-lamp-1')
  const made = await makeFrom('perfume-1')
  expect(made?.videoUrl).toContain('perfume.mp4')
  expect(made?.coverPic).toContain('perfume.webp')
  const account = { accountId: 601, platform: 'tiktok', shortVideoDesc: '睡前' }
  await call(API.send.publish, { videoId: id, autoSettings: true, accountSettingList: [account] })
  const [release] = (await call<VideoPublish[]>(API.send.myPublish, {})).data ?? []
  expect([release?.shortVideoUrl, release?.shortVideoCoverPic]).toEqual([made?.videoUrl, made?.coverPic])
})
