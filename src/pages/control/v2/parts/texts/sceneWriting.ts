import { reactive, watch } from 'vue'
import { LANMSG, store } from '@/app/store'
import { useAiText } from '@/common/js/aiText'
import { SocketKind } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'

/** What AI writes from, and the id of the language in which it is spoken. */
export interface SceneOrder {
  prompt: string
  languageId: string
}

/** Nothing where the server gives none, as the member has been told, or who asked has left. */
export async function translated(
  languageId: string,
  text: string,
  givenUp: AbortSignal,
): Promise<string | undefined> {
  const body = { languageId, text }
  const asked = SERVICE.POSTREQUEST<string>(API.live.control.translateText, body, { showLoading: false })
  const reply = await loading.during(asked, LANMSG.live.V2SessionEditSaveTips, givenUp)
  return reply?.code === 0 && !givenUp.aborted ? reply.data : undefined
}

/** A text that AI writes for a scene; when it ends, however it does, it is translated. */
export function useSceneWriting() {
  const writing = useAiText(SocketKind.live)
  let order: SceneOrder = { prompt: '', languageId: '' }
  /** Ends with the text: its translation would come too late. */
  let end = new AbortController()

  const copy = reactive({
    writing,
    /** Missing until it has come; '' where none did: the server makes one when the text is saved. */
    translation: undefined as string | undefined,
    /** More will come of it, if only the translation. */
    get isUnderWay(): boolean {
      return writing.isOn || (writing.text !== '' && copy.translation === undefined)
    },

    start(asked: SceneOrder): void {
      clear()
      order = asked
      const { prompt, languageId } = asked
      void writing.start({ amount: 1, languageId, appLanguageName: store.getCurLan, prompt, flag: 'open' })
    },
    /** After one that has brought nothing. */
    startAgain: () => copy.start(order),
    stop: () => writing.stop(),
    /** For a dialog that is left: what it had written is not translated any more. */
    end(): void {
      clear()
      writing.stop()
    },
  })

  function clear() {
    end.abort()
    end = new AbortController()
    writing.text = ''
    copy.translation = undefined
  }

  async function translate() {
    const { signal } = end
    if (!writing.text) return
    const text = await translated(order.languageId, writing.text, signal)
    if (!signal.aborted) copy.translation = text ?? ''
  }

  watch(
    () => writing.isOn,
    (isOn) => !isOn && void translate(),
  )
  return copy
}
