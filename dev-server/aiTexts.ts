import { writeText } from './seed/aiTexts'
import { languages } from './seed/languages'
import type { Peer, SocketEnd } from './socketRoutes'
import type { World } from './world'

interface Frame {
  flag?: 'open' | 'close'
  languageId?: number
  /** In place of an id: the language of the app. */
  appLanguageName?: string
  prompt?: string
}

const END = '[DONE]'

/** Writes a text to the app, piece by piece, after each frame that asks for one. */
export function writeTexts(world: World, path: string, peer: Peer): SocketEnd {
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(timer)

  function receive(frame: string): void {
    stop()
    const { flag, appLanguageName, languageId, prompt = '' } = JSON.parse(frame) as Frame
    if (flag === 'close') return
    const at = world.faults.findIndex((fault) => fault.path === path)
    const [fault] = at < 0 ? [] : world.faults.splice(at, 1)
    if (fault?.as === 'silence') return
    const language = appLanguageName === 'zh-CN' ? languages.zh.id : languageId
    const pieces = writeText(prompt, language).match(/\S+\s*|[^\s]/gu) ?? []
    const left = [...pieces.flatMap((piece) => piece.match(/.{1,4}/gsu) ?? []), END]
    if (fault) left.length = 3
    timer = setInterval(() => {
      const piece = left.shift()
      if (piece !== undefined) return peer.send(piece)
      stop()
      if (fault) peer.close()
    }, world.pace)
  }

  return { receive, leave: stop }
}
