/*
 * Lists the library's figures by category and the member's own, both in the same shape. Library
 * addresses are built from a media name, and a fee is added; the member's figures carry their
 * addresses ready-made and get no fee. The picture lookup searches both sources for one id.
 */
import type { Hono } from 'hono'
import type { DigitalPerson } from '../../src/types/creation'
import { fee } from '../fees'
import { ok } from '../reply'
import { figures, type DevFigure } from '../seed/figures'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

export function figureRoutes(app: Hono, world: World): void {
  app.get('/digital/people/list/:category', (c) => {
    const member = signedIn(c, world)
    const found = figures.filter(({ category }) => category === Number(c.req.param('category')))
    const rows = found.map((figure): DigitalPerson => ({
      peopleId: figure.id,
      peopleName: inLanguageOf(member, figure.name),
      picUrl: still(figure, world),
      peopleLeaseUrl: `${world.base}/media/figures/${figure.media}.mp4`,
      ...fee(figure.fee),
    }))
    return ok(c, rows)
  })

  app.get('/digital/people/custom', (c) => {
    const member = signedIn(c, world)
    const rows = member.figures.map((figure): DigitalPerson => ({
      peopleId: figure.id,
      peopleName: inLanguageOf(member, figure.name),
      picUrl: figure.picUrl,
      peopleLeaseUrl: figure.videoUrl,
    }))
    return ok(c, rows)
  })
}

/**
 * Shared by the library list and figurePicture, so that both give the same address.
 */
const still = ({ media }: DevFigure, world: World) => `${world.base}/media/figures/${media}.webp`

/** The still of a figure of the library or of the member's own. */
export function figurePicture(id: number | undefined, member: DevMember, world: World): string | undefined {
  // The library comes first and wins if an id occurs in both. An id in neither gives undefined,
  // not a refusal, so callers must expect to have no picture.
  const ofLibrary = figures.find((figure) => figure.id === id)
  return ofLibrary ? still(ofLibrary, world) : member.figures.find((figure) => figure.id === id)?.picUrl
}
