import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { demo, server } from '@tests/server'
import BottomContent from './BottomContent.vue'
import { searchDrill } from './tasks'

it('asks again for keywords that did not come, and offers two of them', async () => {
  beSignedIn()
  server.failNext(API.home.getParticipleInfo, { code: 500 })
  const GoodsArr = ['手工皂', '', '台灯', '杯垫'].map((title) => ({ title }))
  const account = { ...demo().warmUps[0]!, getTk: '', GoodsArr }
  mountIn(BottomContent, { steps: searchDrill.steps, account, djsTime: 60, modelValue: 2 })
  await tap('重试')
  const texts = () =>
    page()
      .getAllByRole('button')
      .map((button) => button.textContent.trim())
  await waitFor(() => expect(texts()).toEqual(['上一步', '下一步', '手工皂', '台灯']))
})
