import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import type { MatrixShotMaterial } from '@/types/learningMatrix'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn, topPage } from '@tests/component'
import HistoryVideo from './HistoryVideo.vue'

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
})

it('gives the chosen videos, and of one that was played its published copy', async () => {
  const added: MatrixShotMaterial[] = []
  mountIn(HistoryVideo, { onCbAddHistory: (videos) => added.push(...videos) }).init()
  const cards = await waitFor(() => {
    const found = [...topPage().querySelectorAll('.creation')]
    if (found.length < 5) throw new Error('The videos are not there yet')
    return found
  })
  await tap('添加')
  expect(toastText()).toBe('请先选择')

  const published = cards.filter((card) => card.textContent?.includes('发布效果')).slice(0, 2)
  await userEvent.click(published[0]!.querySelector('[aria-label=播放]')!)
  for (const card of published) await userEvent.click(card.querySelector('[role=checkbox]')!)
  await see('历史视频')
  await tap('添加')
  expect(added.map(({ userUploadVideoUrl }) => userUploadVideoUrl?.endsWith('?published'))).toEqual([
    true,
    false,
  ])
  await waitFor(() => expect(page().queryByText('历史视频')).toBeNull())
})
