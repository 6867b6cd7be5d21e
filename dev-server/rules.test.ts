import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { call } from '../tests/call'
import { server } from '../tests/server'
import { LayerType, StickerBusinessType, type EditorLayer } from '../src/types/layer'
import { OrderType, PayStatus, PayType, type OrderInfo } from '../src/types/order'
import { SendType } from '../src/types/signIn'
import type { UploadSign } from '../src/types/upload'
import { MakingType } from '../src/types/video'
import { DEMO_SIGN_IN, type DevMember } from './seed/members'
import { findMember } from './world'

const PHONE = '13900001111'

function demo(): DevMember {
  return server.world.members[0]!
}

async function sentCode(sendType: number, phonenumber = PHONE): Promise<string> {
  await call(API.common.sendCode, { sendType, phonenumber })
  return server.world.codes.at(-1)?.code ?? ''
}

async function savedOrder(request: object): Promise<string> {
  return (await call<OrderInfo>(API.common.saveOrder, request)).data?.orderNo ?? ''
}

it('takes a code once and only for its purpose', async () => {
  const verCode = await sentCode(SendType.phone.register)
  const use = { phonenumber: PHONE, verCode }
  expect((await call(API.common.codeLogin, use)).code).not.toBe(0)
  expect((await call(API.common.accountReg, { ...use, password: 'short' })).code).not.toBe(0)
  expect((await call(API.common.accountReg, { ...use, password: 'longenough1' })).code).toBe(0)
  expect((await call(API.common.accountReg, use)).code).not.toBe(0)
  expect((await call(API.common.login, { userName: PHONE, password: 'longenough1' })).code).toBe(0)
})

it('cancels an account only with a code for its own phone', async () => {
  expect(await sentCode(SendType.phone.cancelAccount)).toBe('')
  const verCode = await sentCode(SendType.phone.cancelAccount, DEMO_SIGN_IN.phone)
  expect((await call(API.common.userCancel, { verCode })).code).toBe(0)
  expect(findMember(server.world, DEMO_SIGN_IN.phone)).toBeUndefined()
})

it('takes the money for an order once and refuses what the balance does not cover', async () => {
  const year = await savedOrder({ orderType: OrderType.membership, vipId: 4, autoSign: 0 })
  expect((await call(API.common.pay(year, PayType.beans), {})).success).toBe(false)
  const month = await savedOrder({ orderType: OrderType.membership, vipId: 2, autoSign: 0 })
  expect((await call(API.common.pay(month, PayType.beans), {})).success).toBe(true)
  expect((await call(API.common.pay(month, PayType.beans), {})).success).toBe(false)
  expect(demo().wallet.digitalCoinBalance).toBe(5000 - 3600)
  expect(demo().vip.expireDay).toBe(30)
})

it('leaves a payment open until its provider has decided', async () => {
  const orderNo = await savedOrder({ orderType: OrderType.beans, chargeId: '', customPrice: '50' })
  const status = async () => (await call(API.common.checkPay(orderNo, PayType.alipay), {})).data
  const decide = (result: string) =>
    server.fetch(
      new Request(`${server.world.base}/dev/pay`, {
        method: 'POST',
        body: new URLSearchParams({ orderNo, result }),
      }),
    )
  await call(API.common.pay(orderNo, PayType.alipay), {})
  expect(await status()).toEqual({ payStatus: 0 })
  await decide('failed')
  expect(await status()).toEqual({ payStatus: PayStatus.failed })
  await decide('paid')
  await decide('paid')
  expect(await status()).toEqual({ payStatus: PayStatus.paid })
  expect(demo().wallet.digitalCoinBalance).toBe(5000 + 5000)
})

it('accepts an App Store receipt again for its own order, and for no other', async () => {
  const request = { orderType: OrderType.beans, chargeId: 1, customPrice: '' }
  const [orderNo, other] = [await savedOrder(request), await savedOrder(request)]
  const send = async (to: string) =>
    (await call(API.common.applePay, { orderNo: to, wxCodeUrl: 'receipt' })).success
  expect([await send(orderNo), await send(orderNo), await send(other)]).toEqual([true, true, false])
  expect(demo().wallet.digitalCoinBalance).toBe(5000 + 600)
})

it('shows the figure that a video has now on its canvas', async () => {
  const { id, record } = demo().videos[0]!
  const figure = async () => {
    const { data } = await call<EditorLayer[]>(API.video.material.stickerList(StickerBusinessType.video, id))
    return data?.find(({ type }) => type === LayerType.figure)?.url
  }
  Object.assign(record, { peopleMaking: MakingType.library, peopleId: 306 })
  expect(await figure()).toMatch(/priya/)
  Object.assign(record, { peopleMaking: MakingType.own, peopleMakingSource: 'https://x/me.mp4' })
  expect(await figure()).toBe('https://x/me.mp4')
})

it('stores a file under its signature only and serves it', async () => {
  const { data: sign } = await call<UploadSign>(`${API.common.cosSignUpload}?fileName=a(1).txt`)
  const store = async (signature?: string) => {
    const form = new FormData()
    form.append('key', sign!.cosKey)
    form.append('policy', sign!.policy)
    form.append('success_action_status', '200')
    form.append('q-sign-algorithm', sign!.qSignAlgorithm)
    form.append('q-ak', sign!.qAk)
    form.append('q-key-time', sign!.qKeyTime)
    form.append('q-signature', signature ?? sign!.qSignature)
    form.append('file', new File(['hello'], 'a.txt'))
    return server.fetch(new Request(sign!.cosHost, { method: 'POST', body: form }))
  }
  expect((await store('forged')).status).toBe(403)
  expect((await store()).status).toBe(200)
  const address = sign!.filePrefix + encodeURI(sign!.cosKey).replace('(', '%28').replace(')', '%29')
  expect(await (await server.fetch(new Request(address))).text()).toBe('hello')
})
