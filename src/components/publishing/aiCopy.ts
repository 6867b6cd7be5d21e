import { reactive, watch } from 'vue'
import { useAiText } from '@/common/js/aiText'
import { SocketKind } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import {
  AiTextTemplate,
  ENGLISH,
  type AiTitleReply,
  type AiTitleRequest,
  type AiTranslateReply,
  type AiTranslateRequest,
} from '@/types/creation'
import type { PublishAccount } from '@/types/publication'
import { hasTitle, setDesc, type PublishSettings } from './settings'

/** What the AI has written for an account, as the member left it. Titles are for accounts that have them. */
export interface AiCopy {
  realTextAIContent: string
  videoTitle: string
  shortVideoDescTranslate: string
  shortVideoTitleTranslate: string
  /** What the AI was told. */
  dialogText: string
  /** A title that is still on its way. */
  lateTitle?: Promise<AiTitleReply | undefined>
}

/** Takes what AI has written. What is missing there does not replace what the member has, nor does a late title. */
export function setAiCopy(settings: PublishSettings, account: PublishAccount, copy: AiCopy): void {
  const { realTextAIContent, shortVideoDescTranslate, videoTitle, shortVideoTitleTranslate } = copy
  if (realTextAIContent) setDesc(settings, account, realTextAIContent, shortVideoDescTranslate)
  if (!hasTitle(account)) return
  if (videoTitle) Object.assign(account, { shortVideoTitle: videoTitle, shortVideoTitleTranslate })
  void copy.lateTitle?.then((title) => {
    if (!title?.aiText || account.shortVideoTitle) return
    Object.assign(account, { shortVideoTitle: title.aiText, shortVideoTitleTranslate: title.aiTranslate })
  })
}

/** A title after what the AI is told, with its translation; nothing where the server gives none. */
export const askTitle = (order: Omit<AiTitleRequest, 'templateId'>, options?: CallOptions) =>
  ask<AiTitleReply>(API.send.videoAi, { ...order, templateId: AiTextTemplate.title }, options)

export const askTranslation = (text: AiTranslateRequest, options?: CallOptions) =>
  ask<AiTranslateReply>(API.video.text.aiTranslate, text, options)

async function ask<Reply>(path: string, body: object, options?: CallOptions): Promise<Reply | undefined> {
  const reply = await SERVICE.POSTREQUEST<Reply>(path, body, options)
  return reply?.code === 0 ? reply.data : undefined
}

/** Writes the description and the title of an account by AI, in its language, and translates both. */
export function useAiCopy(account: () => PublishAccount | undefined) {
  const writing = useAiText(SocketKind.description)
  /** Counts the texts: a translation of an earlier one comes too late. */
  let current = 0
  let lateTitle: AiCopy['lateTitle']

  const copy = reactive({
    writing,
    dialogText: '',
    tab: 'text' as 'text' | 'translation',
    /** Also while the text that is translated is still being written. */
    isTranslating: false,
    videoTitle: '',
    shortVideoDescTranslate: '',
    shortVideoTitleTranslate: '',
    create,
    showTab,
    result,
  })

  const order = () => ({
    languageId: Number(account()?.lastLanguage || ENGLISH),
    prompt: copy.dialogText,
    platform: account()?.platform ?? '',
  })

  /** Answers as the writing does. What was written before is replaced once something new has come. */
  async function create(): Promise<boolean> {
    current++
    copy.tab = 'text'
    const { languageId, prompt, platform } = order()
    const title = hasTitle({ platform }) ? askTitle(order(), { showLoading: false }) : undefined
    const isBegun = await writing.start({
      languageId,
      prompt,
      flag: 'open',
      templateId: AiTextTemplate.description,
      platform,
    })
    if (isBegun) {
      copy.videoTitle = copy.shortVideoTitleTranslate = copy.shortVideoDescTranslate = ''
      void awaitTitle(title)
    }
    return isBegun
  }

  async function awaitTitle(asked: AiCopy['lateTitle']): Promise<void> {
    lateTitle = asked
    const title = await asked
    if (lateTitle !== asked) return
    lateTitle = undefined
    // The member has written one meanwhile.
    if (copy.videoTitle) return
    copy.videoTitle = title?.aiText ?? ''
    copy.shortVideoTitleTranslate = title?.aiTranslate ?? ''
  }

  async function showTab(tab: typeof copy.tab): Promise<void> {
    copy.tab = tab
    copy.isTranslating = tab === 'translation'
    if (copy.isTranslating && !writing.isOn) await translate()
  }

  watch(
    () => writing.isOn,
    // Whoever closes the dialog ends the writing too, and waits for nothing.
    (isOn) => !isOn && copy.tab === 'translation' && void translate({ showLoading: false }),
  )

  async function translate(options?: CallOptions): Promise<void> {
    const mine = current
    const text = { languageId: order().languageId, prompt: writing.text }
    const [title, desc] = await Promise.all([askTitle(order(), options), askTranslation(text, options)])
    if (mine !== current) return
    copy.isTranslating = false
    copy.shortVideoTitleTranslate = title?.aiTranslate || copy.shortVideoTitleTranslate
    copy.shortVideoDescTranslate = desc?.second || copy.shortVideoDescTranslate
  }

  function result(): AiCopy {
    const { dialogText, videoTitle, shortVideoDescTranslate, shortVideoTitleTranslate } = copy
    return {
      realTextAIContent: writing.text,
      videoTitle,
      dialogText,
      shortVideoDescTranslate,
      shortVideoTitleTranslate,
      ...(!videoTitle && { lateTitle }),
    }
  }

  return copy
}
