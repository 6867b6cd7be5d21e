import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open, stack } from '@/platform/pages'
import { VideoSource, VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'
import { withFilter } from './params'
import { firstShots } from './shots'

const STITCHING = 'pages/video/videoStitching/index'
const { updateDraft, detail, paramType } = API.video.aigc

const video = () => demo().videos[0]!
const clips = () => demo().materials.filter(({ kind }) => kind === 'VIDEO')
const record = () => video().record

const press = async (name: string) =>
  userEvent.click(await waitFor(() => page().getByRole('button', { name })))
const choose = async (name: string) =>
  userEvent.click((await waitFor(() => page().getAllByRole('radio', { name }))).at(-1)!)

beforeEach(beSignedIn)

async function openStitching(fields: Partial<AigcTask> = {}) {
  video().record = { videoSource: VideoSource.stitching, status: VideoStatus.making, ...fields }
  await openPage('pages/common/questons/index')
  open(STITCHING, { id: video().id })
  await see('镜头1')
}

const shot = (sceneIndex: number, name = 'a'): AigcScene => ({ sceneIndex, videoUrl: `${name}.mp4` })

it('clips are put in place, joined by a transition under a filter, and go on to their lines', async () => {
  await openStitching()
  await see('转场名称')
  await press('添加镜头1的视频')
  await press(clips()[0]!.title.zh)
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请设置镜头2里的视频'))
  await press('添加镜头2的视频')
  await press(clips()[1]!.title.zh)

  await tap('转场名称')
  await see('选择转场')
  await choose('叠化')
  await see('叠化')
  await tap('更多>')
  await choose('夜色胶片')
  await choose('16:9')

  server.failNext(updateDraft, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes().at(-1)).toBe(STITCHING)
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/generation/text'))
  const [first, second] = clips()
  expect(record()).toMatchObject({
    videoSize: 2,
    useFilterId: 15,
    useFilterName: '夜色胶片',
    sceneList: [
      { sceneIndex: 1, sceneType: 1, videoUrl: first!.url, transitionCommand: '叠化', transitionId: 21 },
      { sceneIndex: 2, videoUrl: second!.url, coverPic: second!.coverPic },
    ],
  })
})

it.each([
  ['添加镜头1的视频', ['a.mp4', '', 'mine']],
  ['添加镜头2的视频', ['a.mp4', 'mine']],
])('%s takes the place of no clip of another phone', async (place, names) => {
  await openStitching()
  await press(place)
  const [filled, empty] = firstShots()
  record().sceneList = [
    { ...filled!, id: 1, videoUrl: 'a.mp4' },
    { ...empty!, id: 2 },
  ]
  const { title, url } = clips()[0]!
  await press(title.zh)
  const urls = names.map((name) => (name === 'mine' ? url : name))
  await waitFor(() => expect(record().sceneList?.map(({ videoUrl }) => videoUrl)).toEqual(urls))
})

it('a shot that another phone has filled meanwhile is not deleted', async () => {
  await openStitching()
  await press('删除镜头1')
  record().sceneList = [shot(1), ...firstShots().slice(1)]
  await tap('确认')
  await waitFor(() => page().getByRole('button', { name: '镜头1的视频' }))
  expect(record().sceneList).toHaveLength(2)
})

it('a shot that is added here comes after that of another phone', async () => {
  const shots = [shot(1), shot(2, 'b')]
  await openStitching({ sceneList: shots })
  await tap('添加镜头')
  record().sceneList = [...shots, shot(3, 'c')]
  await press(clips()[0]!.title.zh)
  const added = { sceneIndex: 4, videoUrl: clips()[0]!.url }
  await waitFor(() => expect(record().sceneList).toMatchObject([...shots, shot(3, 'c'), added]))
})

it('shots are added and deleted, and stay numbered from one on', async () => {
  await openStitching({ sceneList: [shot(1), shot(2, 'b')] })
  await tap('添加镜头')
  await press(clips()[0]!.title.zh)
  await see('镜头3')
  await press('删除镜头1')
  await tap('确认')
  const urls = () => record().sceneList?.map(({ sceneIndex, videoUrl }) => [sceneIndex, videoUrl])
  await waitFor(() =>
    expect(urls()).toEqual([
      [1, 'b.mp4'],
      [2, clips()[0]!.url],
    ]),
  )
  await press('删除镜头2')
  await tap('确认')
  await waitFor(() => expect(page().queryByLabelText('删除镜头1')).toBeNull())
  expect(page().queryByText('+添加转场')).toBeNull()
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('镜头设置最少添加2个'))
})

it('a look at the library brings its clip, and costs no transition that was just chosen', async () => {
  await openStitching({ sceneList: [shot(1), shot(2, 'b')] })
  await tap('+添加转场')
  await choose('左滑')
  await tap('添加镜头')
  await tap('素材库')
  const query = {
    type: '0',
    number: '1',
    id: String(video().id),
    pageUrl: 'videoStitching',
    currSceneIndex: '-1',
  }
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: 'pages/my/materialLibrary/index', query }))
  record().sceneList = [...record().sceneList!, shot(3, 'picked')]
  const release = holdNext(detail(video().id))
  back()
  // A change of the older shots would take the clip back.
  await waitFor(() => expect(notices.loading).toBeDefined())
  release()
  await see('镜头3')
  await waitFor(() => expect(notices.loading).toBeUndefined())
  await see('左滑')

  // What is chosen last is stored on leaving.
  await tap('+添加转场')
  await choose('闪白')
  back()
  await waitFor(() => expect(record().sceneList![1]).toMatchObject({ transitionCommand: '闪白' }))
})

it('a filter that is taken away takes its picture along', async () => {
  const film = { useFilterId: 15, useFilterName: '夜色胶片', useFilterCoverPic: 'film.webp' }
  await openStitching({ sceneList: [shot(1), shot(2, 'b')], ...film })
  await choose('无滤镜')
  back()
  await waitFor(() => expect(record()).toMatchObject({ useFilterId: -1, useFilterCoverPic: '' }))
})

it('without its record or the filters nothing is lost', async () => {
  const sceneList = [shot(1), shot(2, 'b')]
  video().record = { videoSource: VideoSource.stitching, useFilterId: 99, useFilterName: '自制', sceneList }
  server.failNext(detail(video().id), { code: 500 })
  await openPage('pages/common/questons/index')
  open(STITCHING, { id: video().id })
  await see('重试')
  expect(page().queryByText('下一步')).toBeNull()
  server.failNext(paramType(0), { code: 500 })
  await tap('重试')
  await waitFor(() => page().getByRole('radio', { name: '自制', checked: true }))
  page().getByRole('radio', { name: '无滤镜' })
  expect(record().sceneList).toEqual(sceneList)
})

const list = [-1, 1, 2, 3].map((id) => ({ id, name: '' }))

it.each([
  [-1, [-1, 1, 2, 3]],
  [2, [-1, 2, 1, 3]],
  [9, [-1, 9, 1, 2]],
])('filter %i is chosen: %j stand on the page', (id, ids) => {
  expect(withFilter(list, { id, name: '' }).map((filter) => filter.id)).toEqual(ids)
})
