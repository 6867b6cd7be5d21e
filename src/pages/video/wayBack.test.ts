import { beforeEach, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, openPage, routes, see, waitFor } from '@tests/app'
import { demo } from '@tests/server'

beforeEach(beSignedIn)

it.each<[string, Route, Route]>([
  ['视频拼接', 'pages/video/videoStitching/index', 'pages/video/guide'],
  ['选择音色', 'pages/video/generation/timbre', 'pages/video/generation/text'],
  ['添加素材', 'pages/video/material/show', 'pages/video/generation/timbre'],
  ['选择背景音乐', 'pages/video/music/index', 'pages/video/material/index'],
  ['制作详情', 'pages/video/aigcDetail/AiDrivenDetail', 'pages/video/index'],
])("leads back from %s by the phone's key as by the arrow", async (title, route, before) => {
  await openPage('pages/common/questons/index')
  open(route, { id: demo().videos[0]!.id, from: 'generation' })
  await see(title)
  userBack()
  await waitFor(() => expect(routes().at(-1)).toBe(before))
})
