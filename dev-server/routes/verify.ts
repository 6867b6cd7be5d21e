/*
 * Imitates the identity check from the card to the face. Applying stores a new check with result 0
 * on the member and returns the address of a page; the choice made there is written to the same
 * check, and the app reads it through the query route. A pass also changes the login data, which
 * other replies include.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { FaceResult, type FaceApplication, type IdCardText } from '../../src/types/verify'
import { htmlPage } from '../html'
import { ok, Refusal } from '../reply'
import { signedIn, type World } from '../world'

/**
 * The answer for any picture: the OCR route tests that one was named and does not read it.
 */
const ID_CARD: IdCardText = { name: '林小满', sex: '女', idNum: '110101199003070021' }

export function verifyRoutes(app: Hono, world: World): void {
  app.get('/digital/ai/ocr', (c) => {
    signedIn(c, world)
    if (!c.req.query('idCardFront')) throw new Refusal('未识别到身份证', 'No identity card was recognised')
    return ok(c, ID_CARD)
  })

  app.post('/digital/face/apply', async (c) => {
    const member = signedIn(c, world)
    const { idCardFront } = await c.req.json<FaceApplication>()
    if (!idCardFront)
      throw new Refusal('请先上传身份证正面照片', 'Please upload the front of your ID card first')
    // A new application replaces the last one, so a page still open for the old id finds no member
    // and answers 404.
    member.face = { id: crypto.randomUUID(), result: 0 }
    return ok(c, `${world.base}/face-check/${member.face.id}`)
  })

  // 0 stands both for a check without a result and for no check at all.
  app.get('/digital/face/query', (c) => ok(c, signedIn(c, world).face?.result ?? 0))

  // Stands in for the verification service, which looks at the face and tells the server what it found.
  app.get('/face-check/:id', (c) =>
    c.html(
      htmlPage(
        '人脸核验 Face check',
        html`<p>请选择本次核验的结果，然后返回应用。</p>
          <p>Choose how this check ends, then go back to the app.</p>
          <form method="post">
            <button name="result" value="${FaceResult.passed}">通过 Pass</button>
            <button name="result" value="${FaceResult.failed}" class="plain">不通过 Fail</button>
          </form>`,
      ),
    ),
  )
  app.post('/face-check/:id', async (c) => {
    // The form is sent without signing in, so the id in the path is what leads to the member.
    const member = world.members.find((one) => one.face?.id === c.req.param('id'))
    if (!member?.face) return c.notFound()
    const { result } = await c.req.parseBody()
    // Form values are text and have to become numbers to compare with FaceResult. A failure is
    // recorded but leaves verifyStatus as it was.
    member.face.result = Number(result)
    if (member.face.result === FaceResult.passed) member.login.verifyStatus = 0
    return c.html(htmlPage('核验完成 Done', html`<p>请返回应用。Please go back to the app.</p>`))
  })

  app.post('/member/user/submit/auth', async (c) => {
    // This is the member's own object, so what is assigned to it below stays.
    const { detail } = signedIn(c, world)
    const { verifyVideoUrl } = await c.req.json<{ verifyVideoUrl: string }>()
    // The app only asks whether both are there.
    detail.authImg = detail.verifyVideoUrl = verifyVideoUrl
    return ok(c)
  })
}
