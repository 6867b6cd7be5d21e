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

/** Nothing where the server gives none; the member has been told. */
export async function translated(languageId: string, text: string): Promise<string | undefined> {
  const body = { languageId, text }
  const asked = SERVICE.POSTREQUEST<string>(API.live.control.translateText, body, { showLoading: false })
  const reply = await loading.during(asked, LANMSG.live.V2SessionEditSaveTips)
  return reply?.code === 0 ? reply.data : undefined
}

/** A text that AI writes for a scene; when it ends, however it does, it is translated. */
export function useSceneWriting() {
  const writing = useAiText(SocketKind.live)
  let order: SceneOrder = { prompt: '', languageId: '' }
  /** Counts the texts: a translation of an earlier one comes too late. */
  let current = 0

  const copy = reactive({
    writing,
    /** Missing until it has come. */
    translation: undefined as string | undefined,

    start(asked: SceneOrder): void {
      clear()
      order = asked
      const { prompt, languageId } = asked
      void writing.start({
        ...{ amount: 1, languageId, appLanguageName: store.getCurLan },
        ...{ prompt, flag: 'open' },
      })
    },
    /** After one that has brought nothing. */
    startAgain: () => copy.start(order),
    /** Asks anew for a translation that did not come, too. */
    stop(): void {
      if (writing.isOn) writing.stop()
      else void translate()
    },
    /** For a dialog that is left: what it had written is not translated any more. */
    end(): void {
      clear()
      writing.stop()
    },
  })

  function clear() {
    current += 1
    writing.text = ''
    copy.translation = undefined
  }

  async function translate() {
    const mine = current
    if (!writing.text) return
    const text = await translated(order.languageId, writing.text)
    if (mine === current) copy.translation = text
  }

  watch(
    () => writing.isOn,
    (isOn) => !isOn && void translate(),
  )
  return copy
}
