import type { FormInstance } from 'vant'
import { nextTick } from 'vue'
import { showToast } from '@/common/js/util'

/**
 * Brings what is missing in a form into sight, and says it. The kit tells it in no order, so the first thing is looked for
 * on the page.
 */
export async function showMissing(form: FormInstance | null): Promise<void> {
  await nextTick()
  const missing = (form?.$el as HTMLElement | undefined)?.querySelector('.van-field__error-message')
  missing?.scrollIntoView({ behavior: 'smooth', block: 'center' })
  showToast(missing?.textContent ?? '')
}

/** Whether a form has all that it requires; the member is told what is missing. */
export async function isComplete(form: FormInstance | null): Promise<boolean> {
  const isValid = form
    ? await form.validate().then(
        () => true,
        () => false,
      )
    : false
  if (!isValid) await showMissing(form)
  return isValid
}
