import { execFileSync } from 'node:child_process'
import { expect, it } from 'vitest'
import { version } from '../package.json'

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
  expect(printed.split('\n')).toEqual([
    `MARKETING_VERSION = ${version}`,
    `CURRENT_PROJECT_VERSION = ${version.replace(/\./g, '')}`,
    `WECHAT_APP_ID = ${wechat}`,
    `GOOGLE_URL_SCHEME = ${google}`,
    `LINK_HOST = ${host}`,
    '',
  ])
})
