import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import {
  beSignedIn,
  bodiesAt,
  fill,
  openPage,
  page,
  pick,
  reopenPage,
  routes,
  see,
  signInAs,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { loseAnswer, server } from '@tests/server'

const PAGE = 'pages/product/editAddress/index'
const SAVE = '保存地址信息'
const STREET = '请输入或粘贴您的详细地址'
const saves = () => bodiesAt(API.product.createAddress)
const addressesOf = (name: string) =>
  server.world.members.find(({ userName }) => userName === name)!.addresses

async function fillIn() {
  await fill('请使用真实姓名', '周小川')
  await fill('请输入您的电话号码', '13711112222')
  await fill(STREET, '滨江路 8 号')
}

beforeEach(beSignedIn)

it('saves a new address with the region that was picked', async () => {
  await openPage(PAGE)
  await fillIn()
  await pick('中国', '宁波市')
  await see(/^中国,浙江省,宁波市,/)
  await tap(SAVE)
  await waitFor(() => expect(toastText()).toBe('编辑成功'))
  expect(addressesOf('demo')).toMatchObject([
    { receiverName: '周小川', receiverPhone: '13711112222', address: '滨江路 8 号', country: 1, state: 2 },
  ])
})

it('tells what is missing and sends nothing, but needs no region', async () => {
  const sent = saves()
  await openPage(PAGE)
  await tap(SAVE)
  await waitFor(() => expect(page().getAllByText(/^请(使用真实姓名|输入)/)).toHaveLength(3))
  expect(sent).toEqual([])
  await fillIn()
  await tap(SAVE)
  await waitFor(() => expect(sent).toHaveLength(1))
  expect(sent[0]).not.toHaveProperty('state')
})

it('changes the stored address, with its regions as numbers and what the server keeps beside them', async () => {
  signInAs('emma')
  const [stored] = addressesOf('emma')
  Object.assign(stored!, { province: '12' })
  const { state, city, district } = stored!
  const sent = saves()
  await openPage(PAGE)
  await see('中国,浙江省,杭州市,西湖区')
  await fill('请使用真实姓名', 'Emma')
  await tap(SAVE)
  await waitFor(() => expect(sent).toHaveLength(1))
  expect(sent[0]).toEqual({
    ...stored,
    receiverName: 'Emma',
    province: 12,
    state: Number(state),
    city: Number(city),
    district: Number(district),
  })
})

it('lays a change over what another phone has saved, where a street goes with its region', async () => {
  signInAs('emma')
  const [stored] = addressesOf('emma')
  const street = async () => (await page().findByPlaceholderText<HTMLInputElement>(STREET)).value
  await openPage(PAGE)
  await fill(STREET, '滨江路 8 号')
  await reopenPage(PAGE)
  expect(await street()).toBe('滨江路 8 号')

  Object.assign(stored!, { city: 6, district: '' })
  await reopenPage(PAGE)
  expect(await street()).toBe(stored!.address)

  await fill('请使用真实姓名', 'Emma')
  Object.assign(stored!, { address: '滨江路 9 号', receiverPhone: '13711112222' })
  await tap(SAVE)
  await waitFor(() => expect(toastText()).toBe('编辑成功'))
  expect(stored).toMatchObject({
    receiverName: 'Emma',
    receiverPhone: '13711112222',
    city: 6,
    address: '滨江路 9 号',
  })
})

it('saves nothing before it is known whether an address is stored', async () => {
  server.failNext(API.product.addressList, { code: 500 })
  await openPage(PAGE)
  await see('重试')
  expect(page().queryByText(SAVE)).toBeNull()
  await tap('重试')
  await see(SAVE)
})

it('stores a new address once when the answer was lost', async () => {
  await openPage(PAGE)
  await fillIn()
  loseAnswer(API.product.createAddress)
  await tap(SAVE)
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(routes()).toHaveLength(1)
  await fill(STREET, '滨江路 9 号')
  await tap(SAVE)
  await waitFor(() => expect(toastText()).toBe('编辑成功'))
  expect(addressesOf('demo')).toMatchObject([{ address: '滨江路 9 号' }])
})
