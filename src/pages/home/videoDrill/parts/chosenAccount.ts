import type { MemberTaskProcess } from '@/types/home'

/** The account whose task the member started. It carries a password, so it is handed on in memory only. */
let account: MemberTaskProcess | undefined

export function chooseAccount(row: MemberTaskProcess): void {
  account = row
}

export function chosenAccount(): MemberTaskProcess | undefined {
  return account
}
