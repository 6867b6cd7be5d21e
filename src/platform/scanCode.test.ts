import userEvent from '@testing-library/user-event'
import { screen } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { openPage, toastText } from '@tests/app'
import { holdCode } from '@tests/camera'
import { scanCode } from './scanCode'

const CODE = '{"deviceName":"小满的电脑","ipAddr":"192.168.1.7","pcPort":"5000"}'

it('reads the code that the member holds before the camera, and frees the camera', async () => {
  const camera = holdCode(CODE)
  expect(await scanCode()).toBe(CODE)
  expect(camera.isOpen).toBe(false)
})

it('gives nothing when the member closes the camera, leaves its page or refuses it', async () => {
  const camera = holdCode(CODE)
  await openPage('pages/common/questons/index')
  // Before the camera has seen anything.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  const closed = scanCode()
  await userEvent.click(await screen.findByLabelText('取消'))
  expect(await closed).toBeUndefined()
  expect(camera.isOpen).toBe(false)

  const left = scanCode()
  await screen.findByLabelText('取消')
  await openPage('pages/message/index')
  expect(await left).toBeUndefined()
  expect(camera.isOpen).toBe(false)

  holdCode(CODE, { refused: true })
  expect(await scanCode()).toBeUndefined()
  expect(toastText()).toBe('权限已经被拒绝，请前往设置中开启')
})
