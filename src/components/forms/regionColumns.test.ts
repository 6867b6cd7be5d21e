import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn } from '@tests/app'
import { server } from '@tests/server'
import { createRegionColumns } from './regionColumns'

const AREAS = API.common.getCommonAreaInfo
const china = { id: 1, code: '86', name: '中国' }

async function regionsOfChina() {
  const regions = createRegionColumns(china)
  await regions.load()
  return regions
}

const names = ({ chosen }: ReturnType<typeof createRegionColumns>) => chosen.map((region) => region?.name)

beforeEach(beSignedIn)

it('begins with the first of each column and follows what is turned', async () => {
  const regions = await regionsOfChina()
  expect(names(regions)).toEqual(['浙江省', '杭州市', '西湖区'])
  await regions.turn(1, 3)
  await regions.turn(2, 1)
  expect(regions.pick()?.line).toBe('中国,浙江省,金华市,义乌市')
  // A place that the next province does not have counts as its first.
  await regions.turn(0, 2)
  expect(regions.pick()?.line).toBe('中国,北京市,北京市,西城区')
})

it('picks a city without districts', async () => {
  const regions = await regionsOfChina()
  await regions.turn(0, 1)
  await regions.turn(1, 2)
  const [state, city] = regions.chosen
  expect(regions.pick()).toEqual({
    state: state?.id,
    city: city?.id,
    district: '',
    line: '中国,广东省,东莞市,',
  })
})

it('picks nothing while a column is on its way, and forgets an answer that another turn has overtaken', async () => {
  const regions = await regionsOfChina()
  const turns = [regions.turn(0, 1), regions.turn(0, 3)]
  expect(names(regions)).toEqual(['上海市', undefined, undefined])
  expect(regions.pick()).toBeUndefined()
  await Promise.all(turns)
  expect(names(regions)).toEqual(['上海市', '上海市', '黄浦区'])
})

it.each([{ status: 503 }, { code: 500 }])('asks again for a column that did not come: %o', async (as) => {
  const regions = await regionsOfChina()
  server.failNext(AREAS, as)
  await regions.turn(0, 1)
  expect(regions.failure).toBeDefined()
  expect(regions.pick()).toBeUndefined()
  await regions.load()
  expect(regions.pick()?.line).toBe('中国,广东省,广州市,天河区')
})
