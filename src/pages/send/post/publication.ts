import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { attemptName, isUnanswered } from '@/common/js/attempts'
import { failureOf, inPlace, type Failure } from '@/common/js/loaded'
import { useOnce } from '@/common/js/once'
import { useUnsaved } from '@/common/js/unsaved'
import { showToast } from '@/common/js/util'
import { asPublishAccount, currentAccount, newSettings, setDesc } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { STORAGE } from '@/config/storage'
import { systemText } from '@/platform/locale'
import { useNavigation, usePage } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'
import { PublishType, type PublishAccount, type PublishAccountGroup } from '@/types/publication'
import { publishTypeOf, requestOf } from './request'

const PUBLICATION = 'publication'

const newForm = () => ({
  ...newSettings(),
  /** The server has not answered an attempt with this form: the video may have gone out. */
  isUnclear: false,
  isSent: false,
})

/** The publication of the page's video: its accounts, what the member sets for them, and how it is sent. */
export function usePublication() {
  const { query, isRestored } = usePage()
  const { open, relaunch, replace } = useNavigation()
  const once = useOnce()
  const { vId, platforms = '', pId = '', currIndex, topic, shortVideoDesc } = query
  const { form, forget } = useUnsaved(['post', vId, platforms, pId], {
    ...newForm(),
    currIndex: Number(currIndex) || 0,
  })

  const publication = reactive({
    form,
    isLoading: false,
    failure: undefined as Failure | undefined,
    load,
    hasTexts,
    send,
  })
  const isKept = form.accounts.length > 0
  if (isKept && !isRestored) describe(topic)
  void load()

  async function load(): Promise<void> {
    if (!vId) return
    publication.failure = undefined
    publication.isLoading = true
    const reply = await SERVICE.POSTREQUEST<PublishAccountGroup[]>(
      API.send.getPublistIds,
      { shortVideoAccountIdList: platforms.split(','), videoId: vId, productId: pId },
      inPlace(false),
    )
    publication.isLoading = false
    publication.failure = failureOf(reply)
    if (publication.failure) return
    const groups = reply?.data ?? []
    form.accounts = groups
      .flatMap(({ shortVideoAccountList }) => shortVideoAccountList ?? [])
      .map(asPublishAccount)
      .map(withTexts)
    if (!form.accounts[form.currIndex]) form.currIndex = 0
    if (!isKept) describe(topic || shortVideoDesc)
  }

  /** What was written before stays; all else of the account may have changed since. */
  function withTexts(account: PublishAccount): PublishAccount {
    const known = form.accounts.find(({ accountId }) => accountId === account.accountId)
    return known ? Object.assign(known, { ...account, shortVideoDesc: known.shortVideoDesc }) : account
  }

  function describe(text?: string) {
    const account = currentAccount(form)
    if (account && text) setDesc(form, account, text)
  }

  /** Whether the member has written something that is lost with the page. */
  function hasTexts(): boolean {
    const isWritten = form.accounts.some((account) => account.shortVideoDesc || account.shortVideoTitle)
    return isWritten && !form.isUnclear
  }

  const subjects = () => form.accounts.map(({ accountId }) => [vId, accountId].join())

  async function send(autoSettings: boolean): Promise<void> {
    // Also for whoever leaves, or loads the page anew, instead of waiting.
    form.isUnclear = true
    const outcome = await once({
      kind: PUBLICATION,
      subjects: subjects(),
      send: (options) => SERVICE.POSTREQUEST(API.send.publish, requestOf(query, form, autoSettings), options),
      question: {
        content: systemText('publishUnclear'),
        confirmText: systemText('publishAgain'),
        cancelText: LANMSG.send.listPageTitle,
      },
    })
    form.isUnclear = outcome.isUnclear
    if (outcome.isDeclined) open('pages/send/list/index', { platform: unclearPlatform() })
    if (!outcome.isTaken) return
    form.isSent = true
    forget()
    removeStorageValue(STORAGE.post)
    const isHere =
      publishTypeOf(query) === PublishType.traffic
        ? relaunch('pages/send/list/index')
        : replace('pages/send/releaseInformation/index', { id: form.accounts[0]?.accountId, pId })
    if (!isHere) showToast(LANMSG.operateOk)
  }

  /** Where the member can see whether the video has gone out. */
  function unclearPlatform(): string | undefined {
    const names = subjects().map((subject) => attemptName(PUBLICATION, subject))
    return form.accounts.find((_, i) => isUnanswered(names[i]!))?.platform
  }

  return publication
}
