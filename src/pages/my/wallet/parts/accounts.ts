import { LANMSG } from '@/app/store'
import { FormatAmount, joinTexts } from '@/common/js/util'
import { WalletTab, type WalletDetail, type WalletDetailRow } from '@/types/wallet'

export const walletTabs = () => [
  { value: WalletTab.pending, text: LANMSG.my.walletTabsValue1 },
  { value: WalletTab.available, text: LANMSG.my.walletTabsValue2 },
  { value: WalletTab.beans, text: LANMSG.my.walletTabsValue3 },
  { value: WalletTab.bounty, text: LANMSG.my.walletTabsValue4 },
]

export function rowsOf(tab: WalletTab, detail: WalletDetail): WalletDetailRow[] {
  const lists = {
    [WalletTab.pending]: detail.pendingDetails,
    [WalletTab.available]: detail.availableDetails,
    [WalletTab.beans]: detail.digitalCoinDetails,
    [WalletTab.bounty]: detail.rewardsDetails,
  }
  return lists[tab] ?? []
}

type Total = 'earnedAmount' | 'invalidAmount' | 'settleAmount' | 'income'

/** The server does not say yet under which names it sends what went out. Named here, the two appear on the page. */
const OUTGOING: { spent?: Total; withdrawn?: Total } = {}

/** What a month has brought and taken; "--" as long as it is not known. */
export function monthTotals(tab: WalletTab, detail?: WalletDetail): { word: string; amount: string }[] {
  const { walletEarnedAmount, walletInvalidAmount, walletSettleAmount } = LANMSG.my
  const total = (word: string, field?: Total) => ({
    word,
    amount: detail && field ? totalText(tab, detail[field]) : '--',
  })
  if (tab === WalletTab.pending)
    return [
      total(walletEarnedAmount, 'earnedAmount'),
      total(walletInvalidAmount, 'invalidAmount'),
      total(walletSettleAmount, 'settleAmount'),
    ]
  const withdrawn = tab === WalletTab.bounty ? [total('提现', OUTGOING.withdrawn)] : []
  return [total('收入', 'income'), ...withdrawn, total('支出', OUTGOING.spent)]
}

const totalText = (tab: WalletTab, amount?: number) =>
  withCurrency(
    tab,
    amount === undefined || tab === WalletTab.beans ? String(amount ?? 0) : FormatAmount(amount),
  )

export const rowAmount = (tab: WalletTab, { transAmount }: WalletDetailRow) =>
  transAmount === undefined ? '--' : withCurrency(tab, Number(transAmount).toFixed(2))

/** Three accounts hold yuan. */
function withCurrency(tab: WalletTab, amount: string): string {
  return tab === WalletTab.beans ? joinTexts(amount, LANMSG.pay.bean) : amount.replace(/^-?/, '$&￥')
}
