/*
 * Mounts the product card inside a checkbox group and checks which events its parts raise. `show`
 * builds one card for each call, logs every event it hears as name plus product id, and returns
 * queries bound to that card's own root. The tests click and then compare the whole log, so an
 * extra event fails them as surely as a missing one.
 */
import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { CheckboxGroup } from 'vant'
import { beforeEach, expect, it } from 'vitest'
import { createApp, h, ref } from 'vue'
import { setLanguage } from '@/app/store'
import CustomGoodsItem, { type GoodsRow } from './CustomGoodsItem.vue'

const item: GoodsRow = {
  productId: 7,
  itemName: '保温杯',
  productCode: 'QV7',
  minProfit: '$1.20',
  maxProfit: '$3.40',
}

beforeEach(() => setLanguage('zh-CN'))

function show(props: object) {
  const heard: string[] = []
  const ticked = ref<string[]>([])
  const hear = (event: string) => (row: GoodsRow) => heard.push(`${event} ${row.productId}`)
  const card = () =>
    h(CustomGoodsItem, {
      item,
      ...props,
      onCbClick: hear('cbClick'),
      onRemove: hear('remove'),
      onCbTakeGoods: hear('cbTakeGoods'),
    })
  const root = document.body.appendChild(document.createElement('div'))
  // `ticked` is read inside the render function, so a tick draws the group again with its new
  // value. `tick` may be declared below, since nothing reads it before `mount` renders.
  const group = () => h(CheckboxGroup, { modelValue: ticked.value, 'onUpdate:modelValue': tick }, card)
  const tick = (values: string[]) => (ticked.value = values)
  createApp(group).mount(root)
  return { heard, ticked, card: within(root) }
}

it.each([
  ['保温杯', 'cbClick 7'],
  ['$1.20 ~ $3.40', 'cbClick 7'],
  ['适用带货账号', 'cbTakeGoods 7'],
])('a tap on "%s" raises %s alone', async (text, event) => {
  const { heard, card } = show({ isShowTakeGoods: true })
  await userEvent.click(card.getByText(text))
  expect(heard).toEqual([event])
})

it('copies, removes and ticks without counting as a tap on the card', async () => {
  const { heard, ticked, card } = show({ showCopy: true, showRemove: true, showCheckbox: true })
  await userEvent.click(card.getByRole('button', { name: 'QV7' }))
  expect(await navigator.clipboard.readText()).toBe('QV7')
  await userEvent.click(card.getByRole('checkbox'))
  expect(ticked.value).toEqual(['7'])
  await userEvent.click(card.getByRole('button', { name: '删除' }))
  // The clicks on the copy button and the checkbox must have left no `cbClick` here.
  expect(heard).toEqual(['remove 7'])
})

it.each([
  [true, '该商品已在通用商品库选过～'],
  [false, '该商品不适用您所选的账号～'],
])('says why a product cannot be taken, isCommon %s', (isCommon, reason) => {
  show({ item: { ...item, selectFlag: 1 }, isCommon }).card.getByText(reason)
  // The card from the line above is still in the document, so only the scoped query can prove the
  // reason absent.
  expect(show({ item: { ...item, selectFlag: 0 }, isCommon }).card.queryByText(reason)).toBeNull()
})
