import { reactive } from 'vue'
import { useAiText } from '@/common/js/aiText'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import {
  AiTextTemplate,
  ENGLISH,
  type AiTitleReply,
  type AiTitleRequest,
  type AiTranslateReply,
  type AiTranslateRequest,
} from '@/types/creation'
import type { PublishAccount } from '@/types/publication'
import { hasTitle, setDesc, type PublishSettings } from '../publishing/settings'

const DESCRIPTION_SOCKET = 12

/** What the AI has written for an account, as the member left it. Titles are for accounts that have them. */
export interface AiCopy {
  realTextAIContent: string
  videoTitle: string
  shortVideoDescTranslate: string
  shortVideoTitleTranslate: string
  /** What the AI was told. */
  dialogText: string
}

/** Takes what AI has written. What is missing there does not replace what the member has. */
export function setAiCopy(settings: PublishSettings, account: PublishAccount, copy: AiCopy): void {
  const { realTextAIContent, shortVideoDescTranslate, videoTitle, shortVideoTitleTranslate } = copy
  if (realTextAIContent) setDesc(settings, account, realTextAIContent, shortVideoDescTranslate)
  if (hasTitle(account) && videoTitle)
    Object.assign(account, { shortVideoTitle: videoTitle, shortVideoTitleTranslate })
}

/** Writes the description and the title of an account by AI, in its language, and translates both. */
export function useAiCopy(account: () => PublishAccount | undefined) {
  const writing = useAiText(DESCRIPTION_SOCKET)
  /** Counts the texts: an answer for an earlier one comes too late. */
  let current = 0
  /** Ends with the title, which comes while the member reads the text. */
  let titling = Promise.resolve()

  const copy = reactive({
    writing,
    dialogText: '',
    tab: 'text' as 'text' | 'translation',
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

  /** Answers as the writing does. */
  function create(): Promise<boolean> {
    current++
    copy.tab = 'text'
    copy.videoTitle = copy.shortVideoTitleTranslate = copy.shortVideoDescTranslate = ''
    const { languageId, prompt, platform } = order()
    titling = hasTitle({ platform })
      ? ask<AiTitleReply>(API.send.videoAi, titleRequest(), takeTitle, { showLoading: false })
      : Promise.resolve()
    return writing.start({
      ...{ languageId, prompt, flag: 'open' },
      ...{ templateId: AiTextTemplate.description, platform },
    })
  }

  function takeTitle({ aiText, aiTranslate }: AiTitleReply) {
    // The member has written one meanwhile.
    if (copy.videoTitle) return
    copy.videoTitle = aiText ?? ''
    copy.shortVideoTitleTranslate = aiTranslate ?? ''
  }

  const titleRequest = (): AiTitleRequest => ({ ...order(), templateId: AiTextTemplate.title })

  async function showTab(tab: typeof copy.tab): Promise<void> {
    copy.tab = tab
    if (tab === 'text') return
    const text: AiTranslateRequest = { languageId: order().languageId, prompt: writing.text }
    await Promise.all([
      ask<AiTitleReply>(API.send.videoAi, titleRequest(), ({ aiTranslate }) => {
        copy.shortVideoTitleTranslate = aiTranslate || copy.shortVideoTitleTranslate
      }),
      ask<AiTranslateReply>(API.video.text.aiTranslate, text, ({ second }) => {
        copy.shortVideoDescTranslate = second || copy.shortVideoDescTranslate
      }),
    ])
  }

  async function ask<Reply>(
    path: string,
    body: object,
    take: (data: Partial<Reply>) => void,
    options?: CallOptions,
  ): Promise<void> {
    const mine = current
    const reply = await SERVICE.POSTREQUEST<Partial<Reply>>(path, body, options)
    if (reply?.code === 0 && mine === current) take(reply.data ?? {})
  }

  async function result(): Promise<AiCopy> {
    if (!copy.videoTitle) await loading.during(titling)
    const { dialogText, videoTitle, shortVideoDescTranslate, shortVideoTitleTranslate } = copy
    return {
      ...{ realTextAIContent: writing.text, videoTitle, dialogText },
      ...{ shortVideoDescTranslate, shortVideoTitleTranslate },
    }
  }

  return copy
}
