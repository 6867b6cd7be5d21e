import { onUnmounted, reactive, watch } from 'vue'
import { useEditedRows } from '@/common/js/editedRows'
import { fewAtATime } from '@/common/js/fewAtATime'
import { MIX_CUT } from '@/common/js/records'
import { queueOf } from '@/common/js/saveQueue'
import { useUnsaved } from '@/common/js/unsaved'
import { loadMatrixAccounts, showToast } from '@/common/js/util'
import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { AiTextTemplate } from '@/types/creation'
import type { MatrixAccountSetting } from '@/types/matrix'
import { ShotTextLength, type MixCutShotText } from '@/types/mixCut'
import type { ReplyEnvelope } from '@/types/reply'

/** What is said for an account: in a shot of its video, or of the video itself. */
export type AccountText = { id: number } & Partial<MixCutShotText & MatrixAccountSetting>

export interface TextsOf {
  type: 'setText' | 'setVideoDesc'
  cutId: string
  shotId?: string
}

/** So many are written at a time: dozens at once would wait for each other until they are given up. */
const AT_ONCE = 6

/** What has still to be written before the texts can be spoken. */
export function missingText(accounts: readonly AccountText[] = []): string | undefined {
  const { makeVideoTextTips, setTextLenTips } = LANMSG.videoPage
  if (!accounts.some(({ mixCutText }) => mixCutText)) return makeVideoTextTips
  if (accounts.some(({ mixCutText }) => (mixCutText ?? '').length < ShotTextLength.least))
    return setTextLenTips
}

const isOfShot = ({ type, shotId }: TextsOf) => type === 'setText' && shotId

function ask(of: TextsOf, options: CallOptions): Promise<ReplyEnvelope<AccountText[]> | undefined> {
  return isOfShot(of) ? askLines(of.shotId!, options) : askDescriptions(of.cutId, options)
}

async function askLines(shotId: string, options: CallOptions) {
  const reply = await SERVICE.POSTREQUEST<MixCutShotText[]>(API.video.matrix.textList(shotId), {}, options)
  const data = reply?.data?.map((row) => ({ ...row, nickName: row.accountName, avatar: row.accountAvatar }))
  return reply && { ...reply, data }
}

async function askDescriptions(cutId: string, options: CallOptions) {
  const reply = await loadMatrixAccounts(cutId, options)
  const data = reply?.data?.map((row) => ({ ...row, accountId: row.id, mixCutText: row.videoDesc }))
  return reply && { ...reply, data }
}

/** The texts of all accounts, which the member edits or has written by AI. They outlive a reload until they are saved. */
export function useTexts(of: TextsOf) {
  const name = [of.type, of.shotId ?? of.cutId]
  const list = useEditedRows<AccountText>({
    of: name,
    ask: (options) => ask(of, options),
    queue: queueOf(MIX_CUT.name, of.cutId),
  })
  const { form } = useUnsaved([...name, 'guide'], { guideText: '' })
  /** Whose text is still to be written. */
  const waiting: AccountText[] = []
  let isLeft = false
  onUnmounted(() => {
    isLeft = true
    waiting.splice(0)
  })

  async function writeFor(account: AccountText, prompt: string): Promise<void> {
    const { languageId, mixCutText } = account
    const body = { languageId, prompt, templateId: AiTextTemplate.description, amount: 1 }
    // The server keeps nothing of it, so nobody has to wait for that.
    const options = { showLoading: false, isChange: false }
    const reply = await SERVICE.POSTREQUEST<string>(API.video.text.aiText, body, options)
    // What the member has written or chosen meanwhile counts.
    const isUntouched = account.mixCutText === mixCutText && account.languageId === languageId
    if (reply?.code === 0 && reply.data && isUntouched)
      account.mixCutText = reply.data.slice(0, ShotTextLength.most)
  }

  if (!isOfShot(of))
    watch(
      () => list.rows?.[0]?.prompt,
      (prompt = '') => (form.guideText ||= prompt),
    )

  const texts = reactive({
    list,
    form,
    isWriting: false,

    async write() {
      const { guideText } = form
      if (!guideText) return showToast(LANMSG.videoPage.setTextGuidePlh)
      texts.isWriting = true
      if (!list.rows) await list.load()
      if (!isLeft) waiting.push(...(list.rows ?? []))
      await fewAtATime(AT_ONCE, waiting, (account) => writeFor(account, guideText))
      texts.isWriting = false
    },

    /** Has them saved, with what AI was told. Answers whether the server has them. */
    async save(send: (rows: AccountText[]) => Promise<ReplyEnvelope | undefined>): Promise<boolean> {
      if (texts.isWriting) return showToast(LANMSG.videoPage.makeVideoTextSave)
      const missing = missingText(list.rows)
      // Another phone may have written it.
      if (missing) void list.load()
      if (missing) return showToast(missing)
      return list.save(['mixCutText', 'languageId', 'languageName'], (rows) =>
        send(rows.map((account) => ({ ...account, prompt: form.guideText }))),
      )
    },
  })
  return texts
}
