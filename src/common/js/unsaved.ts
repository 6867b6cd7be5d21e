import { reactive } from 'vue'
import { onSignOut } from '@/config/session'
import { SIGNED_OUT, UNSAVED } from '@/config/storage'
import { onHide, onUnload, stack } from '@/platform/pages'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import { currentMember } from './attempts'

// What the member writes on a page outlives a reload, and a phone that ends the app in the background. It is forgotten
// with its page, but not when the session is lost: it is there again after the sign-in, for nobody else. `of` says what
// it is of, such as a page and its video.

/**
 * For members who sign out themselves: whoever has the phone next finds nothing of theirs, written or only shown. Other tabs
 * of the browser hear of it.
 */
export function forgetUnsaved(): void {
  setStorageValue(SIGNED_OUT, Date.now())
  removeStorageValue(UNSAVED)
}

const stored = () => (getStorageValue(UNSAVED) || {}) as Record<string, object | undefined>

/** Where something is kept until its member signs out. A page that closes after that leaves nothing. */
function placeOf(of: unknown[]) {
  const name = JSON.stringify([currentMember(), ...of])
  const signedOut = getStorageValue(SIGNED_OUT)
  return {
    name,
    store(value?: object): void {
      if (getStorageValue(SIGNED_OUT) === signedOut) setStorageValue(UNSAVED, { ...stored(), [name]: value })
    },
  }
}

/** Hands changes to a page that opens next, as if they had been made there. */
export const handChanges = (of: unknown[], changes: object | undefined): void => placeOf(of).store(changes)

/** Whether the phone keeps something by this name, which a page could not save. */
export const hasUnsaved = (of: unknown[]) => stored()[placeOf(of).name] !== undefined

/** Whether the sign-in page has taken the place of all others. */
const isSignedOut = () => stack().at(-1)?.route === 'pages/common/login/index'

interface Form {
  /** The server has not answered whether it took the form. */
  isUnclear?: boolean
  [field: string]: unknown
}

/** The forms of the pages beneath, by name. */
const covered = new Map<string, Form>()
onSignOut(() => covered.clear())

/**
 * A form that is the page's own. The hot topics lead to a new copy of the page that asked for them: it goes on with the
 * form of the older one beneath, and what happens to it happens to both.
 *
 * A form that the server may have taken outlives its page too: whoever opens the page anew has to know.
 */
export function useUnsaved<Own extends Form>(of: unknown[], blank: Own) {
  const { name, store } = placeOf(of)
  const form = reactive((covered.get(name) ?? stored()[name] ?? blank) as Own)

  function keep() {
    covered.set(name, form)
    store(form)
  }

  /** For a form that was taken, or is given up. */
  function forget() {
    covered.delete(name)
    store()
  }

  onHide(keep)
  onUnload(() => (form.isUnclear || isSignedOut() ? keep() : forget()))
  return { form, forget }
}

/**
 * What the member has changed in something of the server's. `changes` tells it, or nothing as long as the page does not
 * know; what was kept then stays. `earlier` is what was kept when the page or the app ended; `keep` is for changes that
 * turn out to be unsaved only after the page has closed. What belongs to something that members leave and go on with another
 * day `lasts` longer than the page.
 */
export function useUnsavedChanges<Changes extends object>(
  of: unknown[],
  changes: () => Changes | undefined,
  { lasts = false } = {},
) {
  const { name, store } = placeOf(of)

  function keep() {
    const news = changes()
    if (news) store(Object.keys(news).length ? news : undefined)
  }

  onHide(keep)
  onUnload(() => {
    if (lasts || isSignedOut()) keep()
    else if (changes()) store()
  })
  return { earlier: stored()[name] as Changes | undefined, keep }
}
