import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import { setLanguage } from '@/app/store'
import CustomVideo from './CustomVideo.vue'

function show(props: object = {}) {
  const heard: string[] = []
  const hear = (event: string) => () => heard.push(event)
  const listeners = {
    onCbSelect: hear('cbSelect'),
    onCbEdit: hear('cbEdit'),
    onCbClick: hear('cbClick'),
    onCbDownload: hear('cbDownload'),
  }
  const root = document.body.appendChild(document.createElement('div'))
  createApp({ render: () => h(CustomVideo, { ...props, ...listeners }) }).mount(root)
  return { heard, text: () => root.textContent?.replace(/\s+/g, ' ').trim(), card: within(root) }
}

it('reports each tap as what it hit', async () => {
  setLanguage('en')
  const { heard, card } = show({ showEditBtn: true, showDownloadBtn: true })
  await userEvent.click(card.getByRole('button', { name: '▶' }))
  await userEvent.click(card.getByRole('button', { name: '↓' }))
  expect(heard).toEqual(['cbClick', 'cbDownload'])
  await userEvent.click(card.getByText('Unnamed'))
  expect(heard.slice(2)).toEqual(['cbEdit', 'cbSelect'])
})

const bare = { title: 'T', showPlayerBtn: false }

it.each([
  [{ showLan: false, showStatus: true, status: 'Making', showRate: true, rate: 12.5 }, 'Making (12.5%) T'],
  [{ showInteractions: true, interactions: { likeCount: 3 } }, 'T 3 0 0'],
  [
    {
      showInteractions: true,
      showInteractionsItem: { like: true, view: true },
      interactions: { browseCount: 8 },
    },
    'T 0 8',
  ],
])('given %j it reads "%s"', (props, text) => {
  expect(show({ ...bare, ...props }).text()).toBe(text)
})
