import { computed, reactive, shallowRef } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { oneAtATime } from '@/common/js/oneAtATime'
import { loadWalletBalance, showToast, sumText } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onSignOut } from '@/config/session'
import type { WalletBalance } from '@/types/order'
import type { ReplyEnvelope } from '@/types/reply'
import { WithdrawalType, type WithdrawPreInfo } from '@/types/wallet'

/** The last request for a payout, also of a page that was left before its answer. */
let lastRequest: Promise<ReplyEnvelope | undefined> | undefined
onSignOut(() => (lastRequest = undefined))

/** Nobody can tell whether the request has moved the money. */
const isUnclear = (reply?: ReplyEnvelope) => !reply || (reply.code === 0 && !reply.success)

/** What can be paid out. What the server says while a payout is under way may be out of date a moment later. */
function loadFunds() {
  const bounty = useLoaded<WalletBalance>({}, async (options) => {
    await lastRequest
    return loadWalletBalance(options)
  })
  const commission = useLoaded<WithdrawPreInfo>({}, async (options) => {
    await lastRequest
    return SERVICE.POSTREQUEST(API.my.wallet.applyInfo, {}, options)
  })
  void bounty.load()
  void commission.load()
  return { bounty, commission }
}

/** A payout of commission, order by order, or of bounty to a bank card. The same money is asked for once. */
export function createWithdrawal(bankAccountId: string) {
  const funds = shallowRef(loadFunds())
  const orders = computed(() => funds.value.commission.data?.orderList ?? [])

  const withdrawal = reactive({
    type: WithdrawalType.commission as WithdrawalType,
    /** Of the offered orders, the first ones; '' until the member chooses. */
    count: '' as number | '',
    /** Of the bounty, as typed. */
    amount: '',
    isSuccess: false,
    /** Also where the page of that request has been left. */
    isUnclear: false,
    funds,
    orders,
    selectedAmount: computed((): string =>
      withdrawal.count === '' ? '0' : sumText(chosenOrders().map(({ orderProfit }) => orderProfit)),
    ),
    choose(count: number) {
      withdrawal.count = Math.max(0, Math.min(count, orders.value.length))
    },
    takeWholeBounty() {
      withdrawal.amount = String(funds.value.bounty.data?.rewardPendingAmount || '')
    },
    submit: oneAtATime(submit),
  })

  void lastRequest?.then((reply) => (withdrawal.isUnclear = isUnclear(reply)))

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

  function request() {
    const { type, selectedAmount, amount } = withdrawal
    if (type === WithdrawalType.bounty) {
      const withdrawalAmount = amount.replace(/\.$/, '')
      return SERVICE.POSTREQUEST(API.my.applyWithdrawal, { withdrawalAmount, bankAccountId, type })
    }
    return SERVICE.POSTREQUEST(API.my.wallet.withdrawCommission, {
      withdrawalAmount: selectedAmount,
      bankAccountId,
      orderList: chosenOrders(),
    })
  }

  async function submit(): Promise<void> {
    const fault = faultOf()
    if (fault) return void showToast(fault)
    lastRequest = request()
    const reply = await lastRequest
    withdrawal.isSuccess = reply?.success === true
    withdrawal.isUnclear = isUnclear(reply)
    if (withdrawal.isUnclear) startAnew()
  }

  /** Only what the server still has can be asked for now. */
  function startAnew(): void {
    Object.assign(withdrawal, { count: '', amount: '' })
    funds.value = loadFunds()
  }

  return withdrawal
}

export type Withdrawal = ReturnType<typeof createWithdrawal>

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
