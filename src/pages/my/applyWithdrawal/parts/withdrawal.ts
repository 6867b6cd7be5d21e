import { computed, reactive, shallowRef } from 'vue'
import { LANMSG } from '@/app/store'
import { isStillShown, useLoaded } from '@/common/js/loaded'
import { oneAtATime } from '@/common/js/oneAtATime'
import { useOnce, wasLost } from '@/common/js/once'
import { loadWalletBalance, showToast, sumText } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { Query } from '@/platform/pages'
import type { WalletBalance } from '@/types/order'
import { WithdrawalType, type BankAccount, type WithdrawPreInfo } from '@/types/wallet'

const PAYOUT = 'payout'

/** What can be paid out. */
function loadFunds() {
  const bounty = useLoaded<WalletBalance>({}, loadWalletBalance)
  const commission = useLoaded<WithdrawPreInfo>({}, (options) =>
    SERVICE.POSTREQUEST(API.my.wallet.applyInfo, {}, options),
  )
  void bounty.load()
  void commission.load()
  return { bounty, commission }
}

/**
 * A payout of commission, order by order, or of bounty to a bank card. The same money is asked for once. `wanted` is what
 * the member has chosen before another card.
 */
export function useWithdrawal(bankAccountId: string, wanted: Query = {}) {
  const once = useOnce()
  const funds = shallowRef(loadFunds())
  const orders = computed(() => funds.value.commission.data?.orderList ?? [])
  const cards = useLoaded<BankAccount[]>([], (options) =>
    SERVICE.GETREQUEST(API.my.wallet.bankList, {}, options),
  )
  void cards.load()

  const withdrawal = reactive({
    type: (wanted.type === String(WithdrawalType.bounty)
      ? WithdrawalType.bounty
      : WithdrawalType.commission) as WithdrawalType,
    /** Of the offered orders, the first ones; '' until the member chooses. */
    count: computed((): number | '' => {
      const { chosen } = withdrawal
      return chosen === '' ? '' : Math.min(chosen, orders.value.length)
    }),
    /** There may be fewer orders by now. */
    chosen: (wanted.chosen ? countOf(wanted.chosen) : '') as number | '',
    /** How much of the bounty is to be paid out, as typed. */
    amount: amountOf(wanted.amount ?? ''),
    isSuccess: false,
    /** An earlier request had no answer. */
    isUnclear: false,
    funds,
    orders,
    cards,
    /** Where the money goes, as far as the member sees. */
    card: computed(() => cards.data?.find((one) => String(one.id) === bankAccountId)),
    selectedAmount: computed((): string =>
      withdrawal.count === '' ? '0' : sumText(chosenOrders().map(({ orderProfit }) => orderProfit)),
    ),
    choose(count: number) {
      withdrawal.chosen = Math.max(0, count)
    },
    takeWholeBounty() {
      withdrawal.amount = String(funds.value.bounty.data?.rewardPendingAmount || '')
    },
    submit: oneAtATime(submit),
  })
  for (const type of Object.values(WithdrawalType))
    void wasLost(PAYOUT, type).then((isOpen) => (withdrawal.isUnclear ||= isOpen))

  const chosenOrders = () => orders.value.slice(0, withdrawal.count || 0)

  function faultOf(): string | undefined {
    const { type, count, amount } = withdrawal
    if (type === WithdrawalType.commission) return count ? undefined : '请选择订单'
    if (!bankAccountId) return '请选择到账银行卡'
    if (!amount) return '请输入提现金额'
    if (!(Number(amount) > 0)) return '请输入大于0的金额'
    if (Number(amount) > (funds.value.bounty.data?.rewardPendingAmount ?? 0))
      return '提现金额不可超出当前可提现余额'
  }

  /** A payout names the card by its id: another account may stand there by now. */
  async function isCardShown(): Promise<boolean> {
    const account = () => withdrawal.card && [withdrawal.card.bankName, withdrawal.card.accountNumber]
    if (!(await isStillShown(cards, account, LANMSG.pay.cardChanged))) return false
    return withdrawal.card !== undefined || showToast('请选择到账银行卡')
  }

  function request(options: CallOptions) {
    const { type, selectedAmount, amount } = withdrawal
    if (type === WithdrawalType.bounty) {
      const withdrawalAmount = amount.replace(/\.$/, '')
      return SERVICE.POSTREQUEST(API.my.applyWithdrawal, { withdrawalAmount, bankAccountId, type }, options)
    }
    const body = { withdrawalAmount: selectedAmount, bankAccountId, orderList: chosenOrders() }
    return SERVICE.POSTREQUEST(API.my.wallet.withdrawCommission, body, options)
  }

  async function submit(): Promise<void> {
    const fault = faultOf()
    if (fault) return void showToast(fault)
    if (!(await isCardShown())) return
    const { isTaken, isUnclear } = await once({
      kind: PAYOUT,
      subjects: [withdrawal.type],
      send: request,
      question: { content: LANMSG.pay.payoutUnclear, confirmText: LANMSG.pay.payoutAgain },
      another: { content: LANMSG.pay.payoutMade, confirmText: LANMSG.pay.payoutAgain },
    })
    Object.assign(withdrawal, { isSuccess: isTaken, isUnclear })
    if (isTaken) return
    // Only what the server still has can be asked for now.
    funds.value = loadFunds()
    if (isUnclear) Object.assign(withdrawal, { chosen: '', amount: '' })
  }

  return withdrawal
}

export type Withdrawal = ReturnType<typeof useWithdrawal>

/**
 * Yuan and cents of what was typed. The decimal key writes a comma on some phones, and "。" on Chinese keyboards. Only
 * what is pasted has commas between its thousands.
 */
export function amountOf(text: string): string {
  const number = text
    .replace(/[,，](?=\d{3}(?!\d))/g, '')
    .replace(/[,，。]/g, '.')
    .replace(/^\D*\./, '0.')
  return /\d+(\.\d{0,2})?/.exec(number)?.[0] ?? ''
}

/** Whatever was typed, read as a number. */
export const countOf = (text: string) => Number(text.replace(/\D/g, ''))
