import { expect, it, vi } from 'vitest'
import { notices, toast } from './notice'

it('keeps a toast for as long as its text takes to be read', () => {
  vi.useFakeTimers()
  const isShown = (text: string, after: number) => {
    toast(text)
    vi.advanceTimersByTime(after)
    return notices.toast !== undefined
  }
  expect([isShown('操作成功', 1400), isShown('操作成功', 1500)]).toEqual([true, false])
  const chinese = '当前通道已有直播正在进行，请先结束后再开始新的直播。'
  const english =
    'There is already a live stream in progress on the current channel. Please end it before starting a new one.'
  expect([isShown(chinese, 3000), isShown(english, 4500), isShown(english, 6000)]).toEqual([
    true,
    true,
    false,
  ])
})
