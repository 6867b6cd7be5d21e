import { reactive } from 'vue'
import { onSignOut } from '@/config/session'
import { UNSAVED_PUBLICATION } from '@/config/storage'
import { onHide, onUnload } from '@/platform/pages'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'

interface Unsaved {
  name: string
  form: object
}

let covered: Unsaved | undefined
onSignOut(() => (covered = undefined))

/**
 * What the member writes on a page outlives a reload, and a phone that ends the app in the background. The hot topics
 * lead to a new copy of the page that asked for them: it goes on with the form of the older one beneath, and what happens
 * to it happens to both. `name` says what the form is of, such as a page and its video.
 */
export function useUnsaved<Form extends object>(name: string, blank: Form) {
  const found = covered ?? ((getStorageValue(UNSAVED_PUBLICATION) || undefined) as Unsaved | undefined)
  const form = reactive(found?.name === name ? (found.form as Form) : blank)

  onHide(() => {
    covered = { name, form }
    setStorageValue(UNSAVED_PUBLICATION, covered)
  })
  onUnload(() => {
    covered = undefined
    removeStorageValue(UNSAVED_PUBLICATION)
  })
  return form
}
