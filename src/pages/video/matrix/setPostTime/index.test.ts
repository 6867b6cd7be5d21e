import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { PublishTimeConfig } from '@/types/matrix'
import { openPage, page, routes, signInAs, tap, toastText, waitFor } from '@tests/app'
import { setEndInView } from '@tests/intersection'
import { server } from '@tests/server'
import { findMember } from '@dev-server/world'

const HERE = 'pages/common/questons/index'

it.each([
  { kind: 'matrix', tasks: 'mixCutTasks', cutId: 694, save: '/mix/cut/update/account/694' },
  { kind: 'learningMatrix', tasks: 'learningTasks', cutId: 696, save: '/matrix/task/update/account/696' },
] as const)('sets in a $kind when each video is published, once all have a time', async (task) => {
  const { kind, tasks, cutId, save } = task
  signInAs('emma')
  const { accounts } = findMember(server.world, 'emma')![tasks].find(({ id }) => id === cutId)!
  const times = () => accounts.map(({ publishTimeConfig }) => publishTimeConfig)
  const choose = async (account: number, text: string) =>
    userEvent.click((await waitFor(() => page().getAllByText(text)))[account]!)

  setEndInView(true)
  await openPage(HERE)
  open(`pages/video/${kind}/setPostTime/index`, { cutId })
  await choose(0, '视频生成成功后手动发布')
  await tap('完成')
  expect(toastText()).toBe('请先配置账号的发布时间')
  // Another app was in front, and the accounts come anew.
  setInFront(false)
  setInFront(true)
  await choose(1, '视频生成成功立即自动发布')
  server.failNext(save, { code: 500 })
  await tap('完成')
  expect(times()).toEqual([undefined, undefined])
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(times()).toEqual([PublishTimeConfig.byHand, PublishTimeConfig.onceMade])
})
