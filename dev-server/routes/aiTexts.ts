/*
 * Answers requests for AI texts in one reply each: a list of templates, a video text, a title and
 * a translation. The three writing routes ask for a signed-in member, read a prompt and a language
 * id, wait a little and hand both to the seed functions. Template names come in the member's
 * language.
 */
import type { Hono } from 'hono'
import { sleep } from '../../src/platform/sleep'
import type { AiTextRequest, AiTitleRequest, AiTranslateRequest } from '../../src/types/creation'
import { ok } from '../reply'
import { TEXT_TEMPLATES, translate, writeText, writeTitle } from '../seed/aiTexts'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

/** Texts that the AI gives at once; the sockets write theirs piece by piece. */
export function aiTextRoutes(app: Hono, world: World): void {
  app.get('/digital/video/ai/template/list', (c) => {
    const member = signedIn(c, world)
    return ok(
      c,
      TEXT_TEMPLATES.map(({ id, name }) => ({ id, templateName: inLanguageOf(member, name) })),
    )
  })

  app.post('/digital/video/ai/text', async (c) => {
    signedIn(c, world)
    const { prompt, languageId } = await c.req.json<AiTextRequest>()
    // The wait grows with world.pace: at a pace of 2 this sleeps for 100 and the title route for
    // 40.
    await sleep(50 * world.pace)
    return ok(c, writeText(prompt, languageId))
  })

  app.post('/digital/video/ai/text/v3', async (c) => {
    signedIn(c, world)
    const { prompt, languageId } = await c.req.json<AiTitleRequest>()
    await sleep(20 * world.pace)
    return ok(c, writeTitle(prompt, languageId))
  })

  app.post('/digital/video/ai/translate', async (c) => {
    signedIn(c, world)
    const { prompt, languageId } = await c.req.json<AiTranslateRequest>()
    await sleep(20 * world.pace)
    return ok(c, { second: translate(prompt, languageId) })
  })
}
