// Finds a Chromium for tests and measurements, or gets one. BROWSER_PATH names one outright.
// Run by itself it only makes sure that there is one.
import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright-core'

type ProfileOptions = Parameters<typeof chromium.launchPersistentContext>[1] & object

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
const MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

const executablePath = installed() ?? fetched()
if (!executablePath) {
  console.error('No browser could be fetched: install Chromium or Chrome, or set BROWSER_PATH to one')
  process.exit(1)
}

function installed(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const named = process.env.BROWSER_PATH ?? ''
  const places = [named, ...folders.flatMap((folder) => NAMES.map((name) => join(folder, name))), MAC]
  return places.find((place) => place && existsSync(place))
}

/** One that cannot run, on a system without its libraries, is as good as none. */
function fetched(): string | undefined {
  const path = chromium.executablePath()
  try {
    if (!existsSync(path)) {
      console.log('No browser found, fetching one')
      execFileSync('npx', ['playwright-core', 'install', '--no-shell', 'chromium'], { stdio: 'ignore' })
    }
    execFileSync(path, ['--version'], { stdio: 'ignore' })
    return path
  } catch {
    return undefined
  }
}

/** All that it opens is on this computer, which may have a proxy for everything else. */
const QUIET = [
  '--no-proxy-server',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
]

/** Gives the browser a camera and a microphone, and every page leave to use them. */
export const CAMERA = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']

export function launchBrowser(args: string[] = []) {
  return chromium.launch({ executablePath, args: [...QUIET, ...args] })
}

/** A browser with a profile in this folder, as members have: without one it opens no connections early. */
export function launchProfile(folder: string, { args = [], ...options }: ProfileOptions) {
  return chromium.launchPersistentContext(folder, { executablePath, args: [...QUIET, ...args], ...options })
}
