import { onSignOut } from '@/config/session'

/**
 * The form of a page that the member has left for the hot topics. These lead on to a new copy of that page, which takes
 * over all that was written, as one record that both copies show.
 */
let left: { name: string; form: object } | undefined
onSignOut(() => (left = undefined))

/** `name` says what the form is of, such as a page and its video. */
export function leaveForm(name: string, form: object): void {
  left = { name, form }
}

/** Nothing where the app was started anew meanwhile, or something else was left. */
export function takeForm<Form extends object>(name: string): Form | undefined {
  return left?.name === name ? (left.form as Form) : undefined
}
