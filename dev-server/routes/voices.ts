import type { Hono } from 'hono'
import type { Timbre } from '../../src/types/creation'
import { ok } from '../reply'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { EXAMPLE_TEXT, voices } from '../seed/voices'
import { signedIn, type World } from '../world'

export function voiceRoutes(app: Hono, world: World): void {
  app.get('/digital/timbre/list/:category', (c) => {
    const member = signedIn(c, world)
    const inCategory = voices.filter(({ category }) => category === Number(c.req.param('category')))
    return ok(c, libraryVoices(inCategory, member, world))
  })

  app.get('/digital/timbre/custom', (c) => ok(c, ownVoices(signedIn(c, world))))

  app.get('/digital/timbre/history', (c) => {
    const member = signedIn(c, world)
    const all = allVoices(member, world)
    return ok(
      c,
      member.usedVoices.flatMap((id) => all.find(({ timbreId }) => timbreId === id) ?? []),
    )
  })

  app.get('/digital/video/example/text', (c) => ok(c, inLanguageOf(signedIn(c, world), EXAMPLE_TEXT)))
}

export const allVoices = (member: DevMember, world: World): Timbre[] => [
  ...libraryVoices(voices, member, world),
  ...ownVoices(member),
]

const libraryVoices = (list: typeof voices, member: DevMember, world: World): Timbre[] =>
  list.map(({ id, name, media }) => ({
    timbreId: id,
    timbreName: inLanguageOf(member, name),
    demoAudio: `${world.base}/media/voices/${media}.mp3`,
  }))

const ownVoices = (member: DevMember): Timbre[] =>
  member.voices.map(({ id, name, sampleUrl }) => ({
    timbreId: id,
    timbreName: inLanguageOf(member, name),
    demoAudio: sampleUrl,
  }))
