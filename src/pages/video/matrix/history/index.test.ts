import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open, stack } from '@/platform/pages'
import { reachEnd } from '@tests/intersection'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, tap, toastText, waitFor } from '@tests/app'
import { topPage } from '@tests/component'
import { demo, server } from '@tests/server'

const HISTORY = 'pages/video/matrix/history/index'
const BEFORE = 'pages/common/questons/index'
const PERFUME = 702

const task = () => demo().mixCutTasks.find(({ id }) => id === PERFUME)!
const ticks = () => page().getAllByRole('checkbox')

async function openHistory() {
  const { id: shotId } = task().shots[0]!
  await openPage(BEFORE)
  open(HISTORY, { cutId: PERFUME, shotId })
  await waitFor(() => expect(ticks().length).toBeGreaterThan(5))
  return API.video.matrix.addShotVideo(PERFUME, shotId)
}

beforeEach(beSignedIn)

it('adds up to five generated videos to the shot, in the order of the list', async () => {
  task().shots[0]!.mixCutShotStuffList = []
  const path = await openHistory()
  const sent = bodiesAt(path)
  for (const place of [5, 4, 3, 2, 1]) await userEvent.click(ticks()[place]!)
  await userEvent.click(ticks()[0]!)
  expect(toastText()).toBe('仅支持选择5个视频')
  await userEvent.click(ticks()[5]!)
  await userEvent.click(ticks()[0]!)
  const names = ticks()
    .slice(0, 5)
    .map((tick) => tick.getAttribute('aria-label'))
  server.failNext(path, { code: 500 })
  await tap('添加')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(page().getAllByRole('checkbox', { checked: true })).toHaveLength(5)
  await tap('添加')
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(task().shots[0]!.mixCutShotStuffList!.map(({ fileName }) => fileName)).toEqual(names)
  expect(sent).toHaveLength(2)
})

it('finds videos by their title, and shows what the published ones have brought', async () => {
  await openHistory()
  const all = ticks().length
  reachEnd()
  await waitFor(() => expect(ticks().length).toBeGreaterThan(all))
  await userEvent.click(ticks()[0]!)
  await fill('请输入视频标题', '蘑菇')
  await userEvent.click(page().getByLabelText('搜索'))
  await waitFor(() => expect(ticks().length).toBeLessThan(all))
  for (const tick of ticks()) expect(tick.getAttribute('aria-label')).toContain('蘑菇')
  expect(page().getAllByRole('checkbox', { checked: true })).toHaveLength(1)
  await userEvent.click((await waitFor(() => page().getAllByText('发布效果')))[0]!)
  await waitFor(() => expect(routes()).toEqual([BEFORE, HISTORY, 'pages/send/effect/index']))
  expect(stack().at(-1)!.query.vId).toBeTruthy()
})

it('plays the published copy of a video, where there is one', async () => {
  await openHistory()
  const cards = [...topPage().querySelectorAll('.creation')]
  const isPublished = (card: Element) => card.textContent?.includes('发布效果')
  for (const wanted of [true, false]) {
    const card = cards.find((one) => isPublished(one) === wanted)!
    await userEvent.click(card.querySelector('[aria-label=播放]')!)
    const shown = () => topPage().querySelector('video')?.src
    await waitFor(() => expect(shown()).toMatch(wanted ? /mp4\?published$/ : /mp4$/))
  }
})
