import { execFileSync } from 'node:child_process'
import { expect, it } from 'vitest'

const id = '12-ab.apps.googleusercontent.com'

it.each([
  [
    'the services in use',
    {
      VITE_WECHAT_APP_ID: 'wx12',
      VITE_WECHAT_UNIVERSAL_LINK: 'https://a.test/app/',
      VITE_GOOGLE_IOS_CLIENT_ID: id,
    },
    ['wx12', 'com.googleusercontent.apps.12-ab', 'a.test'],
  ],
  [
    'none',
    { VITE_WECHAT_APP_ID: '', VITE_WECHAT_UNIVERSAL_LINK: '', VITE_GOOGLE_IOS_CLIENT_ID: '' },
    ['com.quvimora.app', 'com.quvimora.app.google', 'quvimora.invalid'],
  ],
])('an iPhone knows where %s lead back to', (_, settings, [wechat, google, host]) => {
  const env = { ...process.env, ...settings }
  const printed = execFileSync('npx', ['tsx', 'scripts/xcconfig.ts'], { env, encoding: 'utf8' })
  expect(printed).toBe(`WECHAT_APP_ID = ${wechat}\nGOOGLE_URL_SCHEME = ${google}\nLINK_HOST = ${host}\n`)
})
