import { inShell } from './shell'
import { sleep } from './sleep'

export interface PushEvent {
  notificationEventType: string
  messageID: string
  extras: { jumpType: number; jumpJson?: unknown }
}

interface PushService {
  onRemote(listener: (event: PushEvent) => void): void
  onLocal(listener: (event: PushEvent) => void): void
  removeLocal(messageID: string): void
  registration(): Promise<{ registerID: string }>
}

/** JPush serves the phone app alone, and only a deployment that has a key for it. */
const isSetUp = inShell && Boolean(import.meta.env.VITE_JPUSH_APP_KEY)

/** Elsewhere no event ever comes, and no phone is ever registered. */
export const push: PushService = {
  /** Tells of notifications that the member opened, also of the one that started the app. */
  onRemote(listener) {
    if (isSetUp) void listen(listener)
  },
  // The app itself posts no notifications.
  onLocal() {},
  removeLocal() {},
  registration: () => (isSetUp ? register() : new Promise(() => {})),
}

/** The scheme under which the shell hands over the extras of a notification that it opened the app for. */
const NOTIFICATION = 'notification:'

async function listen(listener: (event: PushEvent) => void): Promise<void> {
  const opened = ({ jumpType, jumpJson }: Record<string, unknown>) =>
    listener({
      notificationEventType: 'notificationOpened',
      messageID: '',
      extras: { jumpType: Number(jumpType), jumpJson: record(jumpJson) },
    })
  const { App } = await import('@capacitor/app')
  await App.addListener('appUrlOpen', ({ url }) => {
    if (url.startsWith(NOTIFICATION)) opened(JSON.parse(decodeURIComponent(url.slice(NOTIFICATION.length))))
  })
  const { JPush } = await import('capacitor-plugin-jpush')
  await JPush.addListener('notificationOpened', ({ rawData }) => opened(rawData.extra))
  // Before the first sign-in an iPhone is not asked for anything.
  if ((await JPush.checkPermissions()).permission === 'granted') await JPush.startJPush()
}

/** The push service passes on texts, and records as such. */
function record(value: unknown): unknown {
  return typeof value === 'string' && value.startsWith('{') ? JSON.parse(value) : value
}

/** Without the member's permission the phone is registered too: it can be given later, in the settings. */
async function register(): Promise<{ registerID: string }> {
  const { JPush } = await import('capacitor-plugin-jpush')
  if ((await JPush.checkPermissions()).permission !== 'granted') await JPush.requestPermissions()
  await JPush.startJPush()
  for (let pause = 1000; ; pause *= 2) {
    const { registrationId } = await JPush.getRegistrationID()
    if (registrationId) return { registerID: registrationId }
    await sleep(pause)
  }
}
