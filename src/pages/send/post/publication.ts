import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { attemptName, isUnanswered } from '@/common/js/attempts'
import { failureOf, inPlace, type Failure } from '@/common/js/loaded'
import { newestPublication } from '@/common/js/publishPlatforms'
import { requestSendTab, SendTab } from '@/common/js/sendTab'
import { showToast } from '@/common/js/util'
import { usePublishForm } from '@/components/publishing/publishForm'
import { asPublishAccount } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { STORAGE } from '@/config/storage'
import { useNavigation, usePage } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'
import { PublishType, type PublishAccountGroup } from '@/types/publication'
import { publishTypeOf, requestOf } from './request'

const PUBLICATION = 'publication'

/** The publication of the page's video: its accounts, what the member sets for them, and how it is sent. */
export function usePublication() {
  const { query } = usePage()
  const { open, openTab, relaunch, replace } = useNavigation()
  const { vId, platforms = '', pId = '' } = query
  const { form, takeAccounts, publish } = usePublishForm(['post', vId, platforms, pId], leave)

  const publication = reactive({
    form,
    isLoading: false,
    failure: undefined as Failure | undefined,
    load,
    send,
  })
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
    const accounts = (reply?.data ?? []).flatMap(({ shortVideoAccountList }) => shortVideoAccountList ?? [])
    takeAccounts(accounts.map((account) => asPublishAccount(account)))
  }

  function leave() {
    removeStorageValue(STORAGE.post)
    // There the member sees what has become of it.
    if (form.isUnclear) {
      newestPublication.value = { platform: unclearPlatform() }
      requestSendTab(SendTab.releases)
    }
    openTab('pages/send/index')
  }

  const subjects = () => form.accounts.map(({ accountId }) => [vId, accountId].join())

  async function send(autoSettings: boolean): Promise<void> {
    const request = requestOf(query, form, autoSettings)
    const cancelText = LANMSG.send.listPageTitle
    const act = {
      kind: PUBLICATION,
      subjects: subjects(),
      form: request,
      send: (options: CallOptions) => SERVICE.POSTREQUEST(API.send.publish, request, options),
      question: {
        content: LANMSG.send.publishUnclear,
        confirmText: LANMSG.send.publishAgain,
        cancelText,
      },
    }
    const { isTaken, isDeclined } = await publish(act, cancelText)
    if (isDeclined) open('pages/send/list/index', { platform: unclearPlatform() })
    if (!isTaken) return
    removeStorageValue(STORAGE.post)
    const { accountId: id, platform } = form.accounts[0] ?? {}
    newestPublication.value = { platform }
    const isHere =
      publishTypeOf(query) === PublishType.traffic
        ? relaunch('pages/send/list/index', { platform })
        : replace('pages/send/releaseInformation/index', { id, pId })
    if (!isHere) showToast(LANMSG.operateOk)
  }

  /** Where the member can see whether the video has gone out. */
  function unclearPlatform(): string | undefined {
    const names = subjects().map((subject) => attemptName(PUBLICATION, subject))
    return (form.accounts.find((_, i) => isUnanswered(names[i]!)) ?? form.accounts[0])?.platform
  }

  return publication
}
