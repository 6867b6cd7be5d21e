import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { PublishTimeConfig } from '@/types/matrix'
import { PublishType } from '@/types/publication'
import { bodiesAt, openPage, page, pick, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { learningTask, loseAnswer, server } from '@tests/server'
import { findMember } from '@dev-server/world'

const PAGE = 'pages/video/learningMatrix/setPost/index'
const HERE = 'pages/common/questons/index'
const PUBLISH = '/matrix/task/update/publish/new'
/** Is paid, and sells. */
const CANDLES = 696
const GOLDEN_HOUR = '账号所属站点黄金时间（当地20:00-21:00）发布'

const task = () => learningTask(CANDLES, findMember(server.world, 'emma'))
const ticked = () =>
  page()
    .queryAllByRole('radio', { checked: true })
    .map(({ textContent }) => textContent)

async function openTask() {
  await openPage(HERE)
  open(PAGE, { cutId: CANDLES })
  await see('视频文案')
}

async function publish() {
  await tap('下一步')
  await pick('请选择频道', 'Cosy Corner Shorts')
  await tap('确定')
}

beforeEach(() => signInAs('emma'))

it('publishes selling videos once, each at the time of its account, and leads to what is done by hand', async () => {
  const { accounts } = task()
  accounts[1]!.publishTimeConfig = PublishTimeConfig.goldenHour
  const bodies = bodiesAt(PUBLISH)
  await openTask()
  expect(page().queryByText('发布方式')).toBeNull()
  expect(ticked()).toEqual([])
  loseAnswer(PUBLISH)
  await publish()
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/matrix/information/index'))
  const [first, second] = accounts.map(({ id, shortVideoAccountId }) => ({
    id,
    shortVideoAccountId,
    forChild: 0,
  }))
  expect(bodies).toEqual([
    {
      id: CANDLES,
      configStatus: 1,
      publishTarget: 1,
      configType: 2,
      matrixTaskAccountList: [
        expect.objectContaining({ ...first, publishTimeConfig: null }),
        expect.objectContaining({ ...second, publishTimeConfig: PublishTimeConfig.goldenHour }),
      ],
    },
  ])
  back()
  expect(routes()).toEqual([HERE])
})

it('keeps what was set of the privacy when the server refuses', async () => {
  const bodies = bodiesAt(PUBLISH)
  await openTask()
  server.failNext(PUBLISH, { code: 500 })
  await publish()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await tap('下一步')
  await tap('确定')
  await waitFor(() => expect(bodies).toHaveLength(2))
  expect(bodies[1]).toEqual(bodies[0])
})

it('says on each account what was written there last', async () => {
  const bodies = bodiesAt(PUBLISH)
  await openTask()
  const [row] = task().accounts
  const videoDescAiText = 'Written since'
  server.failNext(API.video.learningMatrix.other.accountSettings(CANDLES), {
    data: [{ mixCutAccountList: [{ ...row, videoDescAiText }] }],
  })
  await publish()
  await waitFor(() => expect(bodies).toMatchObject([{ matrixTaskAccountList: [{ videoDescAiText }] }]))
})

it('publishes to nobody where the accounts were given up meanwhile', async () => {
  const bodies = bodiesAt(PUBLISH)
  await openTask()
  server.failNext(API.video.learningMatrix.other.accountSettings(CANDLES), { data: [] })
  await publish()
  await waitFor(() => expect(toastText()).toBe('请先选择账号'))
  expect(bodies).toEqual([])
})

it('gives all accounts the time that is chosen here, also when they are loaded anew', async () => {
  const { accounts, record } = task()
  accounts[0]!.publishTimeConfig = PublishTimeConfig.byHand
  Object.assign(record, { publishType: PublishType.traffic, coverPicConfig: 1, configCoverPic: 'own.png' })
  const bodies = bodiesAt(PUBLISH)
  await openTask()
  await tap(GOLDEN_HOUR)
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(ticked()).toEqual(['直接发布', GOLDEN_HOUR]))
  await tap('发到消息箱')
  expect(page().queryByText(GOLDEN_HOUR)).toBeNull()
  await publish()
  await waitFor(() => expect(routes()).toEqual([HERE, 'pages/video/index']))
  expect(bodies).toMatchObject([
    {
      publishTarget: 2,
      configType: 1,
      publishTimeConfig: PublishTimeConfig.goldenHour,
      coverPicConfig: 1,
      configCoverPic: 'own.png',
      matrixTaskAccountList: accounts.map(({ id }) => ({ id, publishTimeConfig: null })),
    },
  ])
})

it('publishes to nobody only after it has looked for accounts again', async () => {
  const { accounts } = task()
  const all = accounts.splice(0)
  await openTask()
  accounts.push(...all)
  await tap('下一步')
  expect(toastText()).toBe('请先选择账号')
  await waitFor(() => expect(page().getByText('下一步').closest('button')!.ariaDisabled).not.toBe('true'))
  await tap('下一步')
  await see('请设置隐私信息')
})
