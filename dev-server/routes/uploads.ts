/*
 * Plays both the API that signs uploads and the object store that receives them, with
 * world.uploads as the link between them. Signing creates the entry under its key, the form post
 * checks the signature against that entry and attaches the file, and the files route reads it back
 * from memory. The video route needs the file stored beforehand to tell its real length.
 */
import type { Hono } from 'hono'
import type { UploadedVideoInfo, UploadSign } from '../../src/types/upload'
import { cover } from '../clips'
import { ok } from '../reply'
import { playTime } from '../seed/text'
import { signedIn, type World } from '../world'

export interface DevUpload {
  /** Missing for a file that came through the API server. */
  sign?: UploadSign
  file?: File
}

/** The object store's form fields and what each has to repeat of the signature. */
const FIELDS = {
  policy: 'policy',
  'q-sign-algorithm': 'qSignAlgorithm',
  'q-ak': 'qAk',
  'q-key-time': 'qKeyTime',
  'q-signature': 'qSignature',
} as const

export function uploadRoutes(app: Hono, world: World): void {
  app.get('/member/common/prepare/sign', (c) => {
    const member = signedIn(c, world)
    // In seconds, as the key time wants it: 1000 gives "1000;1600", ten minutes. The policy's date
    // needs milliseconds, hence the factor below.
    const now = Math.floor(Date.now() / 1000)
    const sign: UploadSign = {
      cosKey: `member/${member.id}/${c.req.query('fileName')}`,
      policy: btoa(JSON.stringify({ expiration: new Date((now + 600) * 1000) })),
      qSignAlgorithm: 'sha1',
      qAk: 'development',
      qKeyTime: `${now};${now + 600}`,
      qSignature: crypto.randomUUID(),
      cosHost: world.base,
      filePrefix: `${world.base}/files/`,
    }
    // Signing a name again replaces the signature but keeps the stored file, so its address still
    // works until the new file arrives.
    world.uploads.set(sign.cosKey, { sign, file: world.uploads.get(sign.cosKey)?.file })
    return ok(c, sign)
  })

  // The object store itself, at the root of its host.
  app.post('/', async (c) => {
    const form = await c.req.formData()
    const upload = world.uploads.get(String(form.get('key')))
    const file = form.get('file')
    // A field missing from the form is null, and an entry without a signature gives undefined.
    // These are not equal, so neither passes.
    const signed = Object.entries(FIELDS).every(
      ([field, key]) => form.get(field) === upload?.sign?.[key as keyof UploadSign],
    )
    if (!upload || !signed) return c.text('The signature does not fit this upload', 403)
    // A store reads no field after the file.
    if (!(file instanceof File) || [...form.keys()].at(-1) !== 'file')
      return c.text('The file has to come last', 400)
    // Attached to the existing entry, so a second post with the same signature replaces the file.
    upload.file = file
    return c.body(null, form.get('success_action_status') === '200' ? 200 : 204)
  })

  app.post('/member/common/upload/video', async (c) => {
    signedIn(c, world)
    const { videoUrl } = await c.req.json<{ videoUrl: string }>()
    // Keys are stored undecoded from the url's view, so the part after /files/ has to be decoded
    // before the lookup.
    const key = decodeURIComponent(videoUrl.split('/files/')[1] ?? '')
    const seconds = await secondsOf(world.uploads.get(key)?.file)
    const info: UploadedVideoInfo = {
      videoUrl,
      coverPic: cover('mini-fan', world),
      duration: seconds,
      formatTime: playTime(seconds),
      formatNumberTime: seconds,
      realTime: seconds,
    }
    return ok(c, info)
  })

  // The pattern lets the key contain slashes, which those made by the signing route do.
  app.get('/files/:key{.+}', (c) => {
    const file = world.uploads.get(c.req.param('key'))?.file
    return file ? new Response(file) : c.notFound()
  })
}

/**
 * Seconds, for a file that is missing or whose length cannot be read.
 */
const USUAL = 5

/** The length that the head of an MP4 file tells. */
async function secondsOf(file?: File): Promise<number> {
  const content = Buffer.from(await (file ?? new Blob()).arrayBuffer())
  const head = content.indexOf('mvhd')
  // The reads below end 24 bytes after the start of the name, so a shorter rest is not touched.
  // The time scale stands at 16 and the duration at 20: 7400 units at 1000 a second give 7. A
  // result that rounds to 0 becomes USUAL.
  if (head < 0 || content.length < head + 24) return USUAL
  return Math.round(content.readUInt32BE(head + 20) / content.readUInt32BE(head + 16)) || USUAL
}
