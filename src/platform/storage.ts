import { APPLE_RECEIPTS, OF_TAB } from '@/config/storage'
import { inShell } from './shell'

/** In the phone app every value; in a browser only those that the browser's storage refused. */
const memory = new Map<string, string>()

interface PhoneStore {
  save(key: string, text: string): Promise<unknown>
  remove(key: string): Promise<unknown>
}
let phoneStore: PhoneStore | undefined

/** Gives a copy of the stored value, with its kind; the empty text when there is none. */
export function getStorageValue(key: string): unknown {
  const text = memory.get(key) ?? readLocal(key)
  if (text === null) return ''
  try {
    return JSON.parse(text)
  } catch {
    return ''
  }
}

export function setStorageValue(key: string, value: unknown): void {
  const text: string | undefined = JSON.stringify(value)
  if (text === undefined) return removeStorageValue(key)
  memory.set(key, text)
  if (inShell) return follow(key, phoneStore?.save(key, text))
  try {
    storeOf(key).setItem(key, text)
    memory.delete(key)
  } catch (error) {
    console.warn(`"${key}" is kept only until the page closes`, error)
  }
}

/** Whether a reload finds the value again: a browser can forbid the website to store anything, or its storage be full. */
export const outlivesReload = (key: string): boolean => inShell || !memory.has(key)

export function removeStorageValue(key: string): void {
  memory.delete(key)
  if (inShell) return follow(key, phoneStore?.remove(key))
  try {
    storeOf(key).removeItem(key)
  } catch (error) {
    console.warn(`"${key}" could not be removed`, error)
  }
}

/**
 * Reads the phone's stores into memory; call it once, before the first page. A phone may clear a web view's own
 * storage at any time, so the app keeps nothing there. `protectedKeys` go to the system's encrypted store.
 */
export async function restoreStorage(protectedKeys: readonly string[]): Promise<void> {
  if (!inShell) return
  const { Preferences } = await import('@capacitor/preferences')
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  phoneStore = {
    save: (key, text) =>
      protectedKeys.includes(key) ? SecureStorage.setItem(key, text) : Preferences.set({ key, value: text }),
    remove: (key) =>
      protectedKeys.includes(key) ? SecureStorage.removeItem(key) : Preferences.remove({ key }),
  }

  const stored = await Preferences.keys()
  const keys = stored.keys.filter((key) => key !== APPLE_RECEIPTS)
  const restore = async (key: string, reading: Promise<string | null>) => {
    try {
      const text = await reading
      if (text !== null) memory.set(key, text)
    } catch (error) {
      console.warn(`"${key}" could not be restored`, error)
    }
  }
  await Promise.all(
    keys.map((key) =>
      restore(
        key,
        Preferences.get({ key }).then(({ value }) => value),
      ),
    ),
  )
  // An iPhone keeps the encrypted store when the app is deleted; a new installation starts signed out.
  if (keys.length === 0) protectedKeys.forEach(removeStorageValue)
  else await Promise.all(protectedKeys.map((key) => restore(key, SecureStorage.getItem(key))))
}

const storeOf = (key: string): Storage => (OF_TAB.includes(key) ? sessionStorage : localStorage)

function readLocal(key: string): string | null {
  if (inShell) return null
  try {
    return storeOf(key).getItem(key)
  } catch {
    return null
  }
}

function follow(key: string, saving: Promise<unknown> | undefined): void {
  saving?.catch((error: unknown) => console.warn(`"${key}" was not saved on the phone`, error))
}
