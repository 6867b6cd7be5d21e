/*
 * Proposes a title for a new item and lists the video sizes. The title's wording follows the kind
 * and the member's language.
 */
import type { Hono } from 'hono'
import type { TitleKind } from '../../src/types/creation'
import { ok } from '../reply'
import { TITLES, VIDEO_SIZES } from '../seed/creation'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** What the server proposes for new things. */
export function creationRoutes(app: Hono, world: World): void {
  app.get('/digital/video/default/title/:kind', (c) => {
    const title = TITLES[Number(c.req.param('kind')) as TitleKind]
    // Five characters of the current time text, from index 5 to 9, follow the title.
    return ok(c, `${inLanguageOf(signedIn(c, world), title)} ${timeText(new Date()).slice(5, 10)}`)
  })

  app.post('/digital/video/size/enum', (c) => ok(c, VIDEO_SIZES))
}
