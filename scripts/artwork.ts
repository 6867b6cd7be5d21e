// Draws the pictures of artwork/ into public/static/, at three times the size that each SVG names.
//   npx tsx scripts/artwork.ts [PART OF A PATH]...
// A file whose name starts with "_" is a part that other pictures place; it gives no picture of its own.
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { launchBrowser } from './browser'
import { palettePng } from './palettePng'

const wanted = process.argv.slice(2)
const sources = readdirSync('artwork', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.svg') && !basename(file).startsWith('_'))
  .filter((file) => !wanted.length || wanted.some((part) => file.includes(part)))

const browser = await launchBrowser()
const page = await browser.newPage({ deviceScaleFactor: 3 })
for (const source of sources) {
  await page.goto(pathToFileURL(join('artwork', source)).href)
  const size = await page.evaluate(() => {
    const { width, height } = document.documentElement.getBoundingClientRect()
    return { width, height }
  })
  await page.setViewportSize(size)
  const path = join('public/static', source).replace(/svg$/, 'png')
  mkdirSync(dirname(path), { recursive: true })
  const screenshot = await page.screenshot({ omitBackground: true })
  const pixels = await page.evaluate(readPixels, `data:image/png;base64,${screenshot.toString('base64')}`)
  writeFileSync(path, palettePng(Buffer.from(pixels, 'base64'), size.width * 3))
}
await browser.close()
console.log(`${sources.length} pictures drawn`)

/** Runs in the browser; gives the picture's RGBA bytes in Base64. */
async function readPixels(address: string): Promise<string> {
  const image = await createImageBitmap(await (await fetch(address)).blob())
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d')!
  context.drawImage(image, 0, 0)
  const { data } = context.getImageData(0, 0, image.width, image.height)
  const reader = new FileReader()
  reader.readAsDataURL(new Blob([data]))
  await new Promise((done) => (reader.onload = done))
  return String(reader.result).replace(/.*,/, '')
}
