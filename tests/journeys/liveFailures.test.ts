/*
 * Checks what a member sees when a live cannot start or the network goes away, and that the page
 * agrees with what the PC has on air. Both tests sign in, pass through openSessions and publish,
 * and only then bring about the failure.
 */
import { expect, it } from 'vitest'
import { devices, haveLinked, isOnAir, publish, see, SESSION, start } from './liveDevices'
import { member, signIn, tap } from './member'

/**
 * haveLinked writes to the localStorage of the page's current origin, so the app must already be
 * open in it.
 */
async function openSessions() {
  const { page, site } = member
  devices().aiServer.asksUntilReady = 0
  await haveLinked()
  await page.goto(`${site.address}#/pages/control/v2/session`)
}

it('starts a live at the second try when the PC was busy before', async () => {
  const { page } = member
  await signIn()
  await openSessions()
  await publish()
  devices().pc.onAir = 'another'
  await start()
  const reason = '当前已有直播正在进行，请先结束'
  await see(reason)
  // The notice has gone by the time that a member is back from the camera.
  await page.getByRole('alert').waitFor({ state: 'detached' })
  // Seen again after the alert has gone, the reason must also stand on the page itself.
  await see(reason)
  devices().pc.onAir = undefined
  await start()
  await see('正在直播')
  expect(isOnAir()).toBe(true)

  await page.locator('.page:not(.covered)').getByLabel('返回').tap()
  await tap('确定')
  await page.locator('header', { hasText: SESSION }).getByText('直播结束').waitFor()
  expect(isOnAir()).toBe(false)
})

it('does not take a live for ended while the network is gone', async () => {
  const { page, context } = member
  await signIn()
  await openSessions()
  await publish()
  await start()
  await see('正在直播')
  await context.setOffline(true)
  await tap('结束直播')
  await see(/正在确认是否在直播/)
  // This waits for a request that fails from now on, so the page has been refused an answer before
  // its text is checked again.
  await page.waitForEvent('requestfailed', (request) => request.url().endsWith('/live_status'))
  await see(/正在确认是否在直播/)
  await context.setOffline(false)
  await see('正在直播')
  // The tap made offline has not ended the live; it takes the second one below.
  expect(isOnAir()).toBe(true)

  await tap('结束直播')
  await see('立即开播')
  expect(isOnAir()).toBe(false)
})
