import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import type { BankAccount } from '@/types/wallet'

export const newCard = (): BankAccount => ({
  receiveDefault: 0,
  accountNumber: '',
  accountHolder: '',
  bankAddress: '',
  bankName: '',
})

const GONE: ReplyEnvelope<BankAccount> = {
  code: 500,
  msg: '银行卡不存在',
  msgEn: 'This bank card no longer exists',
}

/** One of the member's cards, as the server has it: it only lists them. Without an id, a new one. */
export async function loadCard(
  id: BankAccount['id'],
  options: CallOptions,
): Promise<ReplyEnvelope<BankAccount> | undefined> {
  if (id === undefined) return { code: 0, data: newCard() }
  const reply = await SERVICE.GETREQUEST<BankAccount[]>(API.my.wallet.bankList, {}, options)
  if (reply?.code !== 0) return reply && { ...reply, data: undefined }
  const data = reply.data?.find((card) => card.id === id)
  return data ? { ...reply, data } : GONE
}

const MOST_CHARACTERS = 19

/**
 * Cards print their number in groups. Cut before the gaps are out, a pasted one would be another account's; so would one
 * whose end gives way to a character typed into its middle. A full field takes no more.
 */
export function readNumber(field: HTMLInputElement): void {
  const cursor = field.selectionEnd ?? field.value.length
  const [typed = '', rest = ''] = [field.value.slice(0, cursor), field.value.slice(cursor)].map((part) =>
    part.replace(/[\s\p{Pd}]/gu, ''),
  )
  const taken = typed.slice(0, Math.max(0, MOST_CHARACTERS - rest.length))
  field.value = taken + rest
  field.setSelectionRange(taken.length, taken.length)
}

/** What keeps the card from being saved, in the member's words. */
export function faultOf({
  accountNumber,
  accountHolder,
  bankAddress,
  bankName,
}: BankAccount): string | undefined {
  const { my } = LANMSG
  if (!accountNumber) return my.bankCardNewAccountTips
  if (accountNumber.length < 16) return my.bankCardNewAccountTips2
  if (!accountHolder.trim()) return my.bankCardNewAccountHolderTips
  if (!bankAddress.trim()) return my.bankCardNewBankAddressTips
  if (!bankName) return my.bankCardNewBankNameTips
}
