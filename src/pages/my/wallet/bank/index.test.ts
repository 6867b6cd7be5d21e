import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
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
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, loseAnswer } from '@tests/server'

const CARDS = 'pages/my/wallet/bank/index'
const CARD = 'pages/my/wallet/bank/new'

beforeEach(beSignedIn)

it('adds the first card once, from a number that was pasted in groups, although the answer was lost', async () => {
  demo().cards = []
  const bodies = bodiesAt(API.my.wallet.newBank)
  await openPage(CARDS)
  await tap('添加银行卡')
  await tap('保存')
  expect(toastText()).toBe('请输入银行账号')
  await fill('请输入银行账号', '6222 0212 0201 5554 32A')
  await pick('银行名称', '中国银行')
  await fill('请输入开户行', '杭州西湖支行')
  await fill('请输入持卡人姓名', '林小莫')
  await tap('设为默认银行卡（包括邀请赏金）')
  loseAnswer(API.my.wallet.newBank)
  await tap('保存')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await fill('请输入银行账号', '6222 0212 0201 5554 322')
  await tap('保存')
  await see(/\*\*\*\*\s+4322/)
  expect(demo().cards).toHaveLength(1)
  expect(bodies).toEqual([
    {
      receiveDefault: 1,
      accountNumber: '622202120201555432A',
      accountHolder: '林小莫',
      bankAddress: '杭州西湖支行',
      bankName: '中国银行',
    },
  ])
})

it('changes a card as another phone has left it meanwhile, with all that the server has of it', async () => {
  const [card] = demo().cards
  const bodies = bodiesAt(API.my.wallet.editBank)
  await openPage(CARDS)
  open(CARD, { t: 'e', form: JSON.stringify(card) })
  await fill('请输入开户行', '杭州滨江支行')
  Object.assign(card!, { accountNumber: '6222021202015550000', version: 3 })
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([CARDS]))
  expect(bodies).toEqual([{ ...card, bankAddress: '杭州滨江支行' }])
})

it('a number that was never saved is gone when another phone has replaced it, or the member has left', async () => {
  const [card] = demo().cards
  const query = { t: 'e', form: JSON.stringify(card) }
  const shown = async () => (await page().findByPlaceholderText<HTMLInputElement>('请输入银行账号')).value
  await openPage(CARD, query)
  await fill('请输入银行账号', '6222021202015550001')
  await reopenPage(CARD, query)
  expect(await shown()).toBe('6222021202015550001')

  card!.accountNumber = '6222021202015550000'
  await reopenPage(CARD, query)
  expect(await shown()).toBe('6222021202015550000')

  await fill('请输入银行账号', '6222021202015550001')
  await openPage(CARDS)
  open(CARD, query)
  expect(await shown()).toBe('6222021202015550000')
})

it('shows no card that is gone, by a deletion without an answer or by another phone', async () => {
  await openPage(CARDS)
  await waitFor(() => page().getAllByText('编辑')[0]!.click())
  loseAnswer('/bankAccount/delete')
  await tap('删除')
  await tap('确定删除')
  await waitFor(() => expect(routes()).toEqual([CARDS]))
  await waitFor(() => expect(page().getAllByText('编辑')).toHaveLength(1))

  demo().cards = []
  await tap('删除')
  await tap('确定删除')
  await waitFor(() => expect(toastText()).toBe('银行卡不存在'))
  await waitFor(() => expect(page().queryByText('编辑')).toBeNull())
})

it('deletes a card from the list and from its own page, once the member is sure', async () => {
  await openPage(CARDS)
  await waitFor(() => page().getAllByText('删除')[0]!.click())
  await see('确定要删除该银行卡吗？')
  await tap('取消')
  expect(demo().cards).toHaveLength(2)
  page().getAllByText('删除')[0]!.click()
  await tap('确定删除')
  await waitFor(() => expect(page().getAllByText('编辑')).toHaveLength(1))
  await waitFor(() => expect(toastText()).toBe('删除成功'))

  await tap('编辑')
  await tap('删除')
  await tap('确定删除')
  await see('添加银行卡')
  expect(demo().cards).toEqual([])
})
