import { LANMSG } from '@/app/store'
import { useDraft } from '@/common/js/draft'
import { useUnsaved } from '@/common/js/unsaved'
import { newSessionNo, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { usePage } from '@/platform/pages'
import type { LiveSession } from '@/types/live'
import type { ReplyEnvelope } from '@/types/reply'
import { editedSession, newSession, sessionBody, type EditedSession } from './session'

/** The session that the page's `sn` names, or a new one of the kind `ay`. */
export function useSessionRecord() {
  const { query } = usePage()
  /** A reload must not make another one of it. */
  const { form: made } = useUnsaved(['new live session'], { liveSessionNo: newSessionNo() })
  const liveSessionNo = query.sn ?? made.liveSessionNo

  const draft = useDraft(['live session', liveSessionNo], ask)

  async function ask(options: CallOptions): Promise<ReplyEnvelope<EditedSession> | undefined> {
    if (!query.sn)
      return { code: 0, data: newSession(liveSessionNo, query.ay ? Number(query.ay) : undefined) }
    const path = API.live.control.sessionInfo(liveSessionNo)
    const reply = await SERVICE.GETREQUEST<LiveSession>(path, {}, options)
    return reply?.code === 0 ? { ...reply, data: editedSession({ liveSessionNo, ...reply.data }) } : reply
  }

  async function load() {
    await draft.load()
    if (query.sn || draft.data?.title) return
    const title = await SERVICE.POSTREQUEST<string>(API.live.control.getDefaultTitle, {}, { isChange: false })
    if (draft.data && title?.code === 0) draft.data.title ||= title.data
  }

  /** Answers whether the server has it. */
  async function save(): Promise<boolean> {
    const saving = draft.saveWhole({}, (session) =>
      SERVICE.POSTREQUEST(API.live.control.sessionCreateOrUpdate, sessionBody(session), {
        showLoading: false,
      }),
    )
    const reply = await loading.during(saving, LANMSG.live.V2SessionEditSaveTips)
    if (reply?.code !== 0) return false
    query.sn = liveSessionNo
    // The next new one is another.
    made.liveSessionNo = newSessionNo()
    showToast(LANMSG.operateOk)
    return true
  }

  return { liveSessionNo, draft, load, save }
}
