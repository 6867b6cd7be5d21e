/*
 * Drags a picture and a figure about the pad with a finger and follows them into the PC's layers
 * and the server's figure. Positions are polled where the app has time to send them, but the last
 * drag is followed by the start at once, so that a change still under way has to be carried along.
 */
import { expect, it } from 'vitest'
import { haveLinked } from './liveDevices'
import { member, middleOf, signIn, slide, tap } from './member'

it('fingers dress a live room before its live starts', async () => {
  const { page, site } = member
  const { devices, members } = site.api.world
  devices.aiServer.asksUntilReady = 1
  await haveLinked()
  await signIn()
  await page.goto(`${site.address}#/pages/control/v2/session-edit?sn=1001No1`)
  await tap('发布')
  await tap('先装修直播间')
  await page.waitForURL(/pages\/control\/show/)

  // Without a layer or its editor values this gives NaN twice, which equals no expected place, so
  // a poll simply goes on.
  const place = () => {
    const { positionLeft, positionTop } = devices.pc.layers.at(-1)?.aiEditor ?? {}
    return [Number(positionLeft), Number(positionTop)]
  }
  const picture = page.locator('.pad img')
  await picture.scrollIntoViewIfNeeded()
  await expect.poll(place).toEqual([250, 480])
  const [x, y] = await middleOf(picture)
  // It follows the finger, and soon goes back.
  const follows = page.waitForFunction((x) => {
    const { left, right } = document.querySelector('.pad img')!.getBoundingClientRect()
    return (left + right) / 2 < x
  }, x)
  await Promise.all([follows, slide([x, y], [x - 40, y + 30])])
  // The drag of 40 to the left and 30 down moves the layer from 250, 480 to 210, 510, while the
  // picture on the pad returns to its middle.
  await expect.poll(place).toEqual([210, 510])
  await expect.poll(() => middleOf(picture)).toEqual([x, y])

  await tap('人物')
  const figure = page.locator('.pad img')
  await figure.scrollIntoViewIfNeeded()
  const from = await middleOf(figure)
  // Whoever starts at once takes along what the fingers have just done.
  await slide(from, [from[0] + 50, from[1]])
  await tap('开播')
  await page.waitForURL(/pages\/control\/components\/tips/)
  expect(devices.aiServer.figure.x).toBeCloseTo(0.5)
  const [session] = members[0]!.liveSessions
  expect(session!.topicId).toBe(41)
  expect(devices.pc.layers).toMatchObject(session!.editorLayers!)
})
