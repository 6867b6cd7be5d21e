import { LANMSG } from '@/app/store'
import { useMayLose } from '@/common/js/questions'
import { deepClone } from '@/common/js/util'
import { usePage, useWayBack } from '@/platform/pages'
import type { PublishAccount } from '@/types/publication'
import { useSentForm } from './sentForm'
import { currentAccount, newSettings, setDesc } from './settings'

/**
 * The form of a page that publishes something, which `of` names. What the member writes outlives a reload, and a visit to
 * the hot topics: these come back with `topic`, a text for the account at `currIndex`. `leave` is the member's way back.
 */
export function usePublishForm(of: unknown[], leave: () => void) {
  const { query, isRestored } = usePage()
  const { form, publish } = useSentForm(of, { ...newSettings(), currIndex: Number(query.currIndex) || 0 })

  const isKept = form.accounts.length > 0
  /** Waits for its account, and is written there once. */
  let broughtText = isKept ? (isRestored ? '' : query.topic) : query.topic || query.shortVideoDesc
  describe()

  function describe() {
    const account = currentAccount(form)
    if (!account || !broughtText) return
    setDesc(form, account, broughtText)
    broughtText = ''
  }

  /** What is known of the account here and nowhere else stays; the rest may have changed since. */
  function withTexts(account: PublishAccount): PublishAccount {
    const known = form.accounts.find(({ accountId }) => accountId === account.accountId)
    return known
      ? Object.assign(known, deepClone(account), { shortVideoDesc: known.shortVideoDesc })
      : account
  }

  const isAtStake = () =>
    !form.isUnclear &&
    !form.isSent &&
    form.accounts.some((account) => account.shortVideoDesc || account.shortVideoTitle)
  const mayLose = useMayLose(isAtStake, () => ({ content: LANMSG.send.textsLost }))
  useWayBack(async () => {
    if (!isAtStake() || (await mayLose())) leave()
  })

  return {
    form,

    takeAccounts(accounts: PublishAccount[]): void {
      const shown = currentAccount(form)
      form.accounts = accounts.map(withTexts)
      if (shown) form.currIndex = form.accounts.indexOf(shown)
      if (!form.accounts[form.currIndex]) form.currIndex = 0
      describe()
    },

    publish,
  }
}
