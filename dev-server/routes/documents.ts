/*
 * Serves each sample document as an HTML page in Chinese and in English, with a note above its
 * sections.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { htmlPage } from '../html'
import { DOCUMENTS } from '../seed/documents'

export function documentRoutes(app: Hono): void {
  // The routes are made once, when this function runs: two for each name, so an entry added to
  // DOCUMENTS afterwards gets none.
  for (const [name, { zh, en }] of Object.entries(DOCUMENTS)) {
    app.get(`/documents/${name}/zh`, (c) => c.html(documentPage(zh, '示例文本，仅供开发使用。', 'zh-CN')))
    app.get(`/documents/${name}/en`, (c) =>
      c.html(documentPage(en, 'Sample text for development only.', 'en')),
    )
  }
}

function documentPage({ title, sections }: (typeof DOCUMENTS)[string]['zh'], note: string, lang: string) {
  const body = sections.map(
    ([heading, text]) =>
      html`<h2>${heading}</h2>
        <p>${text}</p>`,
  )
  return htmlPage(title, [html`<p class="note">${note}</p>`, ...body], lang)
}
