import { expect, it, vi } from 'vitest'

const plugin = vi.hoisted(() => ({ initialize: vi.fn(), login: vi.fn() }))
vi.mock('@capgo/capacitor-social-login', () => ({ SocialLogin: plugin }))

it('Google is not asked on an iPhone without its own id, which would end the app', async () => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  vi.stubEnv('VITE_GOOGLE_CLIENT_ID', 'web')
  vi.stubEnv('VITE_GOOGLE_IOS_CLIENT_ID', '')
  const agent = vi.spyOn(navigator, 'userAgent', 'get')
  const profile = { id: '7', name: 'Ann', email: 'ann@a.test' }
  plugin.login.mockResolvedValue({ result: { responseType: 'online', profile, idToken: 'signed' } })
  const { googleSignIn } = await import('./signIn')

  agent.mockReturnValue('iPhone')
  await expect(googleSignIn()).rejects.toEqual({ errMsg: 'googleSignIn:fail not set up' })
  expect(plugin.initialize).not.toBeCalled()
  agent.mockReturnValue('Android')
  expect(await googleSignIn()).toMatchObject({ unionid: '7', nickName: 'Ann', idToken: 'signed' })
})
