import { expect, it } from 'vitest'
import { watch } from 'vue'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { DEMO_SIGN_IN } from '@dev-server/seed/members'
import { fill, openPage, page, routes, see, tap, toastText, typeCode, waitFor } from '@tests/app'
import { demo, loseAnswer } from '@tests/server'

/** Opens the page above the sign-in page and goes through it, up to the last tap. */
async function reset(route: Route, placeholder: string, address: string) {
  await openPage('pages/common/login/index', undefined, 'en')
  open(route)
  await fill(placeholder, address)
  await tap('Next')
  await tap('Agree and continue')
  await typeCode()
  await fill('Please enter a combination of 8-16 letters and numbers, case sensitive', 'another1')
  await see('Confirm')
}

it.each([
  ['pages/common/forgot/index', 'Please enter your phone number', DEMO_SIGN_IN.phone],
  ['pages/common/forgot/email', 'Please enter your email address', 'demo@quvimora.example'],
] as const)(
  '%s sets a new password and leads back to the sign-in page',
  async (route, placeholder, address) => {
    await reset(route, placeholder, address)
    await tap('Confirm')
    await waitFor(() => expect(toastText()).toBe('Modified successfully'))
    expect(demo().password).toBe('another1')
    await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  },
)

it('takes another code with the same password after a request that was never answered', async () => {
  await reset('pages/common/forgot/index', 'Please enter your phone number', DEMO_SIGN_IN.phone)
  loseAnswer(API.common.setPwd)
  await tap('Confirm')
  await waitFor(() => expect(toastText()).toMatch(/network/))
  await tap('Confirm')
  await waitFor(() => expect(toastText()).toBe('Wrong verification code'))
  await tap('获取验证码')
  await see(/ending number 8000/)
  await typeCode()
  await tap('Confirm')
  await waitFor(() => expect(toastText()).toBe('Modified successfully'))
})

it('leaves a member alone who has gone back to sign in before the answer came', async () => {
  await reset('pages/common/forgot/index', 'Please enter your phone number', DEMO_SIGN_IN.phone)
  watch(
    () => notices.loading,
    () => back(),
    { once: true, flush: 'sync' },
  )
  await tap('Confirm')
  await fill('Please enter your phone number', '138')
  await waitFor(() => expect(toastText()).toBe('Modified successfully'))
  await new Promise((resolve) => setTimeout(resolve, 1100))
  page().getByDisplayValue('138')
})
