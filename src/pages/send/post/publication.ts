import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { failureOf, inPlace, type Failure } from '@/common/js/loaded'
import { useUnsaved } from '@/common/js/unsaved'
import { showToast } from '@/common/js/util'
import {
  asPublishAccount,
  currentAccount,
  missingText,
  newSettings,
  setDesc,
} from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { STORAGE } from '@/config/storage'
import { systemText } from '@/platform/locale'
import { useAsk, useNavigation, usePage } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'
import { PublishType, type PublishAccountGroup } from '@/types/publication'
import { publishTypeOf, requestOf } from './request'
import { forgetTargets, isUnanswered, rememberTargets, targetsOf } from './unanswered'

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
  const ask = useAsk()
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
    mayGoOut,
    send,
  })
  if (!form.accounts.length) void load()
  else if (!isRestored) describe(topic)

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
    if (!form.accounts[form.currIndex]) form.currIndex = 0
    describe(topic || shortVideoDesc)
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

  /** Whether all is given, and the member knows what may have gone out already. */
  async function mayGoOut(): Promise<boolean> {
    const missing = missingText(form)
    if (missing) return showToast(missing)
    if (!targetsOf(vId, form.accounts).some(isUnanswered)) return true
    const isAgain = await ask({
      content: systemText('publishUnclear'),
      confirmText: systemText('publishAgain'),
      cancelText: LANMSG.send.listPageTitle,
    })
    if (isAgain === false) open('pages/send/list/index')
    return isAgain === true
  }

  async function send(autoSettings: boolean): Promise<void> {
    const wasUnclear = form.isUnclear
    const targets = targetsOf(vId, form.accounts)
    const newTargets = targets.filter((target) => !isUnanswered(target))
    // Also for whoever leaves, or loads the page anew, instead of waiting.
    form.isUnclear = true
    rememberTargets(targets)
    // What an earlier attempt has left open stays so.
    const onRefused = () => {
      form.isUnclear = wasUnclear
      forgetTargets(newTargets)
    }
    const request = requestOf(query, form, autoSettings)
    const reply = await SERVICE.POSTREQUEST(API.send.publish, request, { onSessionLost: onRefused })
    if (!reply) return
    if (!reply.success) return onRefused()
    form.isUnclear = false
    form.isSent = true
    forgetTargets(targets)
    forget()
    removeStorageValue(STORAGE.post)
    const isHere =
      publishTypeOf(query) === PublishType.traffic
        ? relaunch('pages/send/list/index')
        : replace('pages/send/releaseInformation/index', { id: form.accounts[0]?.accountId, pId })
    // Whoever has left meanwhile would send it once more.
    if (!isHere) showToast(LANMSG.operateOk)
  }

  return publication
}
