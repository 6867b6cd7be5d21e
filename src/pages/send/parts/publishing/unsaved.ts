import { reactive } from 'vue'
import { getUserId, onSignOut } from '@/config/session'
import { UNSAVED_PUBLICATION } from '@/config/storage'
import { onHide, onUnload, stack } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'

interface Form {
  /** The server has not answered whether it took the form. */
  isUnclear?: boolean
  [field: string]: unknown
}

/** The forms of the pages beneath, by name. */
const covered = new Map<string, Form>()
onSignOut(() => covered.clear())

const stored = () => (getStorageValue(UNSAVED_PUBLICATION) || {}) as Record<string, Form | undefined>

/**
 * What the member writes on a page outlives a reload, and a phone that ends the app in the background. The hot topics
 * lead to a new copy of the page that asked for them: it goes on with the form of the older one beneath, and what happens
 * to it happens to both. `of` says what the form is of, such as a page and its video.
 *
 * A form that the server may have taken outlives its page too: whoever opens the page anew has to know. So does one
 * whose member has lost the session: it is there again after the sign-in, for nobody else.
 */
export function useUnsaved<Own extends Form>(of: unknown[], blank: Own) {
  const name = JSON.stringify([getUserId(), ...of])
  const form = reactive((covered.get(name) ?? stored()[name] ?? blank) as Own)

  function keep() {
    covered.set(name, form)
    setStorageValue(UNSAVED_PUBLICATION, { ...stored(), [name]: form })
  }

  /** For a form that was taken, or is given up. */
  function forget() {
    covered.delete(name)
    setStorageValue(UNSAVED_PUBLICATION, { ...stored(), [name]: undefined })
  }

  onHide(keep)
  onUnload(() => (form.isUnclear || isSignedOut() ? keep() : forget()))
  return { form, forget }
}

/** Whether the sign-in page has taken the place of all others. */
const isSignedOut = () => stack().at(-1)?.route === 'pages/common/login/index'
