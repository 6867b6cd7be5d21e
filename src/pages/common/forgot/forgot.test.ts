import { expect, it } from 'vitest'
import { DEMO_SIGN_IN } from '../../../../dev-server/seed/members'
import { fill, openPage, routes, tap, toastText, typeCode, waitFor } from '../../../../tests/app'
import { server } from '../../../../tests/server'

it.each([
  ['pages/common/forgot/index', 'Please enter your phone number', DEMO_SIGN_IN.phone],
  ['pages/common/forgot/email', 'Please enter your email address', 'demo@quvimora.example'],
] as const)(
  '%s sets a new password and leads back to the sign-in page',
  async (route, placeholder, address) => {
    await openPage(route, undefined, 'en')
    await fill(placeholder, address)
    await tap('Next')
    await tap('Agree and continue')
    await typeCode()
    await fill('Please enter a combination of 8-16 English numbers, case sensitive', 'another1')
    await tap('Confirm')
    await waitFor(() => expect(toastText()).toBe('Modified successfully'))
    expect(server.world.members[0]?.password).toBe('another1')
    await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  },
)
