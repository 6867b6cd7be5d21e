import type { JSONContent } from '@tiptap/core'

/** The pieces of equal formatting, in their order. The end of a line has none. */
function runsOf(content: JSONContent): string[] {
  const runs: { text: string; isTopic: boolean }[] = []
  const add = (text: string, isTopic: boolean) => {
    const last = runs[runs.length - 1]
    if (last?.isTopic === isTopic) last.text += text
    else runs.push({ text, isTopic })
  }
  content.content?.forEach((line, index) => {
    if (index) add('\n', false)
    for (const { text = '', marks } of line.content ?? []) add(text, !!marks?.length)
  })
  return runs.map(({ text }) => text)
}

/** What stands in the editor, as typed. */
export const plainText = (content: JSONContent = {}) => runsOf(content).join('')

/** What the accounts get: a topic stands apart from the words beside it. */
export function topicsOf(content: JSONContent = {}): string {
  const runs = runsOf(content).map((run) => run.trim())
  return runs.some(Boolean) ? runs.join(' ') : ''
}

/** What is being looked for: all after the last "#", or the whole text without one. */
export const wordOf = (text: string) => text.slice(text.lastIndexOf('#') + 1).trim()

/** What stands `before` the cursor of this topic: a "#" with the word being typed, or a word without one that begins it. */
export function begunOf(topic: string, before: string): string {
  const word = /#?[^#\s]*$/.exec(before)![0]
  return word.startsWith('#') || topic.toLowerCase().startsWith(word.toLowerCase()) ? word : ''
}
