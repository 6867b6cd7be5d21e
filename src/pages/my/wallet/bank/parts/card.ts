import { LANMSG } from '@/app/store'
import type { BankAccount } from '@/types/wallet'

export const newCard = (): BankAccount => ({
  receiveDefault: 0,
  accountNumber: '',
  accountHolder: '',
  bankAddress: '',
  bankName: '',
})

const MOST_DIGITS = 19

/** Cards print their number in groups. Cut before the gaps are out, a pasted one would be another account's. */
export const accountDigits = (text: string) => text.replace(/[\s\p{Pd}]/gu, '').slice(0, MOST_DIGITS)

/** What keeps the card from being saved, in the member's words. */
export function faultOf({
  accountNumber,
  accountHolder,
  bankAddress,
  bankName,
}: BankAccount): string | undefined {
  const { my } = LANMSG
  if (!accountNumber) return my.bankCardNewAccountTips
  if (!/^\d{16,}$/.test(accountNumber)) return my.bankCardNewAccountTips2
  if (!accountHolder.trim()) return my.bankCardNewAccountHolderTips
  if (!bankAddress.trim()) return my.bankCardNewBankAddressTips
  if (!bankName) return my.bankCardNewBankNameTips
}
