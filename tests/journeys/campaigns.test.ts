import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('shows what an enterprise has written about its campaign, and lets none of it act', async () => {
  const { page, site } = member
  const campaign = site.api.world.campaigns.find(({ isEnterprise }) => isEnterprise)!
  const text = `<h3>Read this</h3><img src="x" onerror="document.title = 'taken'"><script>document.title = 'taken'</script>
    <iframe src="https://a.test"></iframe><form><input name="password"></form><a href="javascript:document.title = 'taken'">Win</a>`
  campaign.remark = campaign.rule = { zh: text, en: text }
  await signIn()
  await page.goto(`${site.address}#/pages/community/detail/index?id=${campaign.id}`)
  await tap('Win')
  await tap('活动规则')
  const written = page.getByRole('heading', { name: 'Read this' })
  await written.nth(1).waitFor()
  expect(await page.title()).not.toBe('taken')
  for (const half of await page.locator('.rich').all())
    expect(await half.innerHTML()).not.toMatch(/javascript:|onerror|<(script|iframe|form|input)/)
  // The browser's, about the handler that was read to be taken out.
  member.complaints.length = 0
})
