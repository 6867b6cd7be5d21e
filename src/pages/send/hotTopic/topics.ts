import type { Route } from '@/app/pages'
import type { Query, QueryInput } from '@/platform/pages'
import { HotTopicReturnType } from '@/types/publication'

export const withTopic = (text: string, topic: string) => `${text}#${topic}`

/** Takes the first "#topic" out of a text, but not the beginning of a longer one. */
export function withoutTopic(text: string, topic: string): string {
  const tag = `#${topic}`
  for (let at = text.indexOf(tag); at >= 0; at = text.indexOf(tag, at + 1)) {
    const end = at + tag.length
    if (/^($|\s|#)/.test(text.slice(end))) return text.slice(0, at) + text.slice(end)
  }
  return text
}

/** Where the edited text goes, with what its page had handed over. */
export function returnOf(query: Query, topic: string): { route: Route; query: QueryInput } | undefined {
  const { vId, local, dur, pId, shortVideoDesc, shortVideoAccountIds, currIndex, cutId, textindex } = query
  const forAccount = { local, dur, pId, shortVideoDesc, topic, platforms: shortVideoAccountIds, currIndex }
  const forTask = { cutId, topic, shortVideoAccountIds }
  switch (query.type ?? HotTopicReturnType.post) {
    case HotTopicReturnType.post:
      return { route: 'pages/send/post/index', query: { vId, ...forAccount } }
    case HotTopicReturnType.mixCutDesc:
      return { route: 'pages/video/matrix/setVideoDesc/index', query: forTask }
    case HotTopicReturnType.matrixDesc:
      return { route: 'pages/video/learningMatrix/setVideoDesc/index', query: { ...forTask, textindex } }
    case HotTopicReturnType.mixCutPost:
      return { route: 'pages/video/matrix/setPost/index', query: { cutId: pId, ...forAccount } }
  }
}
