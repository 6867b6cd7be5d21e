import { expect, it } from 'vitest'
import { VideoStatus } from '../../src/types/video'
import { inner, member, middleOf, near, signIn, slide } from './member'

it('stickers lie in the video where fingers have put them', async () => {
  const { page, site } = member
  const [demo] = site.api.world.members
  const [video] = demo!.videos
  video!.record.status = VideoStatus.making
  const layers = () => demo!.layers.get(`1/${video!.id}`) ?? []
  const names = () => layers().map(({ name }) => name)
  await signIn()
  await page.goto(`${site.address}#/pages/video/all/index?id=${video!.id}`)
  await inner().getByText('添加素材').tap()
  await inner().getByText('大促').tap()
  const sticker = inner().locator('[data-uid]').nth(1)
  await expect.poll(names).toEqual([undefined, '形象', '大促'])
  await sticker.waitFor()

  const [x, y] = await middleOf(sticker)
  await slide([x, y], [x + 40, y + 120])
  await expect.poll(() => middleOf(sticker)).toEqual(near(x + 40, y + 120))
  await inner().getByText('五折').tap()
  await expect.poll(names).toEqual([undefined, '形象', '大促', '五折'])
  await inner().locator('[data-uid]').nth(2).waitFor()

  await inner().getByText('图层').tap()
  const rows = inner().getByRole('listitem')
  // Waits until the sheet stands still.
  await rows.nth(2).tap({ trial: true })
  const isHeld = () => inner().locator('.sortable-chosen').waitFor()
  await slide(await middleOf(rows.nth(0)), await middleOf(rows.nth(2)), isHeld)
  await expect.poll(() => rows.nth(2).innerText()).toContain('五折')
  await inner().getByText('保存').tap()
  await expect.poll(names).toEqual([undefined, '五折', '形象', '大促'])

  await inner().getByText('下一步').tap()
  await page.waitForURL(/pages\/video\/all\/index/)
  const shown = () =>
    inner()
      .locator('[data-uid]')
      .evaluateAll((pictures) => pictures.map((picture) => Number(picture.getAttribute('data-uid'))))
  await expect.poll(shown).toEqual(layers().flatMap(({ uid }, index) => (index ? uid : [])))
  expect(layers().at(-1)!.aiEditor.positionTop).toBeGreaterThan(150)
})
