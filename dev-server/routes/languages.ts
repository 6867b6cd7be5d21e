/*
 * Lists languages in the signed-in member's own language: all of them for texts and accounts, or
 * those a given voice can speak. A voice is looked up among the member's own first and then in the
 * shared seed, and rows for a shared voice also carry the fee of each language.
 */
import type { Context, Hono } from 'hono'
import type { AiLanguage, TimbreLanguage } from '../../src/types/creation'
import { fee } from '../fees'
import { ok } from '../reply'
import { languages, type DevLanguage } from '../seed/languages'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { voices } from '../seed/voices'
import { signedIn, type World } from '../world'

export function languageRoutes(app: Hono, world: World): void {
  const everyName = (c: Context) => {
    const member = signedIn(c, world)
    const rows = Object.values(languages).map(({ id, name }): AiLanguage => ({
      aiLanguageId: id,
      languageName: inLanguageOf(member, name),
    }))
    return ok(c, rows)
  }
  /** Those that AI texts can be written in, and those of accounts. */
  app.get('/digital/video/ai/language/list', everyName)
  app.get('/mix/cut/language', everyName)

  app.get('/digital/timbre/language/:voiceId', (c) => {
    const member = signedIn(c, world)
    const id = Number(c.req.param('voiceId'))
    if (member.voices.some((own) => own.id === id)) return ok(c, everyLanguage(id, member))
    // An id that matches no voice gives an empty list and no refusal.
    const voice = voices.find((one) => one.id === id)
    const rows = (voice?.speaks ?? []).map((code) => ({
      ...spoken(languages[code], id, member),
      ...fee(languages[code].fee),
    }))
    return ok(c, rows)
  })

  app.get('/digital/timbre/custom/language', (c) => ok(c, everyLanguage(0, signedIn(c, world))))
}

/** Own voices speak every language, without a fee. */
const everyLanguage = (voiceId: number, member: DevMember): TimbreLanguage[] =>
  Object.values(languages).map((language) => spoken(language, voiceId, member))

/**
 * The row id joins voice and language, so the same language has another id under each voice: voice
 * 12 with language 3 gives 12003. With voice 0, as for the custom list, it is the plain language
 * id. This stays unique while language ids are below 1000.
 */
const spoken = (language: DevLanguage, voiceId: number, member: DevMember): TimbreLanguage => ({
  id: voiceId * 1000 + language.id,
  languageId: language.id,
  languageName: inLanguageOf(member, language.name),
})
