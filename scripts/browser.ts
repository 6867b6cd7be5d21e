import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright-core'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
const MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** Finds a Chromium for tests and measurements, or gets one. `BROWSER_PATH` names one outright. */
export function findBrowser(): string {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const named = process.env.BROWSER_PATH ?? ''
  const places = [named, ...folders.flatMap((folder) => NAMES.map((name) => join(folder, name))), MAC]
  const found = places.find((place) => place && existsSync(place))
  if (found) return found

  const own = chromium.executablePath()
  try {
    if (!existsSync(own))
      execFileSync('npx', ['playwright-core', 'install', 'chromium'], { stdio: 'inherit' })
    return own
  } catch {
    throw new Error('No browser found: install Chromium or Chrome, or set BROWSER_PATH to one')
  }
}

export function launchBrowser(args: string[] = []) {
  const quiet = [
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--no-first-run',
  ]
  return chromium.launch({ executablePath: findBrowser(), args: [...quiet, ...args] })
}
