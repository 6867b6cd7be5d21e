import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import { hearSounds } from '@tests/sound'
import MusiceComponent from './MusiceComponent.vue'

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
})

const used = () => page().queryAllByText('已使用').length
const closed = () => waitFor(() => expect(page().queryByText('选择背景音乐')).toBeNull())

it('gives its owner the track that was chosen, and marks it at the next opening', async () => {
  const chosen: string[] = []
  const drawer = mountIn(MusiceComponent, { onCbMusice: (url: string) => chosen.push(url) })
  drawer.init({})
  await see('阳光面')
  expect(used()).toBe(0)
  await userEvent.click(page().getAllByText('使用')[1]!)
  await closed()
  // The task has the address as it was signed then.
  drawer.init({ userUploadBackgroundMusic: `${chosen[0]}?sign=1` })
  await tap('已使用')
  await closed()
  expect(chosen).toEqual([expect.stringMatching(/city-walk\.mp3$/), chosen[0]])
})

it('is silent once it is closed, and keeps its tracks when they do not come anew', async () => {
  const heard = hearSounds()
  const chosen: string[] = []
  const drawer = mountIn(MusiceComponent, { onCbMusice: (url: string) => chosen.push(url) })
  server.failNext(API.video.music.customList, { code: 500 })
  drawer.init({})
  await tap('重试')
  await tap('阳光面')
  await tap('城市漫步')
  expect(heard()).toEqual(['city-walk.mp3'])
  await userEvent.click(page().getAllByRole('button', { name: '返回' }).at(-1)!)
  await closed()
  expect([heard(), chosen]).toEqual([[], []])
  server.failNext(API.video.music.customList, { code: 500 })
  drawer.init({})
  await see('阳光面')
})
