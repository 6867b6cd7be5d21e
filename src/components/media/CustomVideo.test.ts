import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CustomVideo from './CustomVideo.vue'

it('reports each tap as what it hit', async () => {
  const heard: string[] = []
  mountIn(CustomVideo, {
    showEditBtn: true,
    showDownloadBtn: true,
    onCbSelect: () => heard.push('cbSelect'),
    onCbEdit: () => heard.push('cbEdit'),
    onCbClick: () => heard.push('cbClick'),
    onCbDownload: () => heard.push('cbDownload'),
  })
  await userEvent.click(page().getByRole('button', { name: '播放' }))
  await userEvent.click(page().getByRole('button', { name: '下载' }))
  expect(heard).toEqual(['cbClick', 'cbDownload'])
  await tap('未命名')
  page().getByRole('button', { name: '未命名' }).click()
  expect(heard.slice(2)).toEqual(['cbEdit', 'cbSelect', 'cbEdit', 'cbSelect'])
})

const like = { like: true, view: true }

it.each([
  [{ showStatus: true, status: 'Making', showRate: true, rate: 12.5 }, 'Making (12.5%) T'],
  [{ showInteractions: true, interactions: { likeCount: 3 } }, 'T 3 0 0'],
  [{ showInteractions: true, showInteractionsItem: like, interactions: { browseCount: 8 } }, 'T 0 8'],
])('given %j it reads "%s"', (props, text) => {
  mountIn(CustomVideo, { title: 'T', ...props })
  expect(page().getByRole('article').textContent?.replace(/\s+/g, ' ').trim()).toBe(text)
})

it('shows no video in place of a missing cover', async () => {
  const covers = ['http://media/lamp.MP4', 'http://media/lamp.mp4?snapshot=lamp.jpg']
  for (const backgroundImg of covers) mountIn(CustomVideo, { backgroundImg })
  const shown = () => [...document.querySelectorAll<HTMLImageElement>('.cover')].map(({ src }) => src)
  await waitFor(() => expect(shown()).toEqual(covers.slice(1)))
})
