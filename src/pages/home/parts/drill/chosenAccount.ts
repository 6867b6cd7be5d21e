import { onSignOut } from '@/config/session'
import type { MemberTaskProcess } from '@/types/home'

/** The account whose task the member started. It carries a password, so it is handed on in memory only. */
let account: MemberTaskProcess | undefined
onSignOut(() => (account = undefined))

export function chooseAccount(row: MemberTaskProcess | undefined): void {
  account = row
}

export function chosenAccount(): MemberTaskProcess | undefined {
  return account
}
