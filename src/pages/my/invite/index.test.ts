import userEvent from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, signInAs, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

const INVITE = 'pages/my/invite/index'

it('shows the own code, which can be copied, and whom it has brought in', async () => {
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  beSignedIn()
  await openPage(INVITE)
  await see('专属推荐码：「QUVI88」')
  await tap('复制')
  expect(writeText).toHaveBeenCalledExactlyOnceWith('QUVI88')
  const [ada, noor] = await Promise.all(['Ada', 'Noor'].map(see))
  expect(ada?.closest('li')?.querySelector('[src*=default]')).toBeNull()
  expect(noor?.closest('li')?.querySelector('[src*=default]')).not.toBeNull()
})

it('says how a code is earned, in the language of the member, with the rules in order', async () => {
  signInAs('emma')
  server.world.members.forEach((member) => (member.invited = []))
  await openPage(INVITE, {}, 'en')
  await see(LANMSG.invite.referralCodeTips)
  expect(page().queryByText('Copy')).toBeNull()
  await see('我的邀请记录')
  await see('Not Data～')
  await tap('Rule')
  const rules = page().getByRole('dialog', { name: 'Activity Rules' }).textContent
  const places = Array.from({ length: 12 }, (_, at) =>
    rules.indexOf(LANMSG.invite[`actRule${at + 1}` as 'actRule1']),
  )
  expect(places).toEqual([...places].sort((a, b) => a - b))
  expect(places).not.toContain(-1)
  await tap('Close')
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
})

it('takes a refusal neither for a missing code nor for an empty list', async () => {
  beSignedIn()
  server.failNext(API.my.invite.info, { code: 500 })
  server.failNext(API.my.invite.profitTeamList, { code: 500 })
  await openPage(INVITE)
  const [again] = await waitFor(() => {
    const buttons = page().getAllByRole('button', { name: '重试' })
    expect(buttons).toHaveLength(2)
    return buttons
  })
  expect(page().queryByText(LANMSG.invite.referralCodeTips)).toBeNull()
  await userEvent.click(again!)
  await see(/QUVI88/)
  await tap('重试')
  await see('Theo')
})
