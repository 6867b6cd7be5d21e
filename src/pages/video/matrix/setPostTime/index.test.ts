import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { PublishTimeConfig } from '@/types/matrix'
import { openPage, page, routes, signInAs, tap, toastText, waitFor } from '../../../../../tests/app'
import { setEndInView } from '../../../../../tests/intersection'
import { server } from '../../../../../tests/server'
import { findMember } from '../../../../../dev-server/world'

const HERE = 'pages/common/questons/index'
const LIPSTICK = 694

it('sets for each account when its video is published, and saves nothing before all have a time', async () => {
  signInAs('emma')
  const { accounts } = findMember(server.world, 'emma')!.mixCutTasks.find(({ id }) => id === LIPSTICK)!
  const times = () => accounts.map(({ publishTimeConfig }) => publishTimeConfig)
  const choose = async (account: number, text: string) =>
    userEvent.click((await waitFor(() => page().getAllByText(text)))[account]!)

  setEndInView(true)
  await openPage(HERE)
  open('pages/video/matrix/setPostTime/index', { cutId: LIPSTICK })
  await choose(0, '视频生成成功后手动发布')
  await tap('完成')
  expect(toastText()).toBe('请先配置账号的发布时间')
  // Another app was in front, and the accounts come anew.
  setInFront(false)
  setInFront(true)
  await choose(1, '视频生成成功立即自动发布')
  server.failNext(`/mix/cut/update/account/${LIPSTICK}`, { code: 500 })
  await tap('完成')
  expect(times()).toEqual([undefined, undefined])
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(times()).toEqual([PublishTimeConfig.byHand, PublishTimeConfig.onceMade])
})
