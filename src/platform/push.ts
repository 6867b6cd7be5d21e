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

/** The push service has no plugin for the phone shell yet: no event ever comes, and no phone is ever registered. */
export const push: PushService = {
  onRemote() {},
  onLocal() {},
  removeLocal() {},
  registration: () => new Promise(() => {}),
}
