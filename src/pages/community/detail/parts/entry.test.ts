import { expect, it } from 'vitest'
import { setBtnText, wayOn } from './entry'

it.each([
  [{ status: 1 }, '活动未开始', undefined],
  [{ status: 2, num: 0, canParticipateSum: 5 }, '立即参赛', 'works'],
  [{ status: 2 }, '立即参赛', 'works'],
  [{ status: 2, num: 2, canParticipateSum: 1 }, '继续添加作品', 'works'],
  [{ status: 2, num: 2, canParticipateSum: 0 }, '参赛作品已达上限', undefined],
  [{ status: 2, num: '2', canParticipateSum: 0 }, '参赛作品已达上限', undefined],
  [{ status: 3, num: 0 }, '已结束', undefined],
  [{ status: 3, num: 2, awardStatus: 1 }, '活动已结束，您未获奖', undefined],
  [{ status: 3, num: 2, awardStatus: 2 }, '中奖了！去领奖', 'award'],
  [{ status: 4, num: 2, canParticipateSum: 1 }, '已停止', undefined],
  [{}, '', undefined],
])('says of %j "%s" and leads to %s', (standing, text, way) => {
  expect([setBtnText(standing), wayOn(standing)]).toEqual([text, way])
})
