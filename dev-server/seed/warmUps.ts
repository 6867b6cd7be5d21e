import type { MemberTaskProcess } from '../../src/types/home'

/** The demo members' accounts with their warm-up tasks; the last two have nothing due today. */
export function demoWarmUps(): MemberTaskProcess[] {
  const due: [nickName: string, status: number, searchDays: number, activeRecommendDays: number][] = [
    ['momo.finds', 2, 2, 0],
    ['cozy.corner.daily', 2, 6, 0],
    ['glow.with.mo', 3, 7, 1],
    ['tiny.gadget.lab', 3, 7, 4],
    ['momo.kitchen', 1, 3, 0],
    ['weekend.mo', 4, 7, 5],
  ]
  return due.map(([nickName, status, searchDays, activeRecommendDays], i) => ({
    shortVideoAccountId: 301 + i,
    nickName,
    status,
    username: `${nickName}@mail.example`,
    password: `dev-only-${301 + i}`,
    searchDays,
    activeRecommendDays,
  }))
}
