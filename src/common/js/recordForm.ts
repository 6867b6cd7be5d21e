import { watch } from 'vue'
import { editedRecord, type Changes } from './editedRecord'
import { useUnsavedChanges } from './unsaved'
import { deepClone } from './util'

/**
 * The form of something that the server has, which members leave and go on with another day. It begins with what is `given`,
 * and follows that where the member has changed nothing: a change that was left here counts as long as the server has what it
 * replaces.
 */
export function useRecordForm<Form extends object>(of: unknown[], given: () => Form) {
  const { earlier, keep } = useUnsavedChanges(of, (): Changes | undefined => record.changes(), {
    lasts: true,
  })
  const record = editedRecord<Form>({ earlier })
  watch(given, (news) => record.take(news), { immediate: true })
  const form = record.data!
  return {
    form,
    /** For a form that was taken. */
    forget() {
      record.take(deepClone(form))
      keep()
    },
  }
}
