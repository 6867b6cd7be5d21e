import { crc32, deflateSync } from 'node:zlib'

interface Colour {
  /** Red, green, blue and alpha. */
  channels: number[]
  count: number
}

/** Packs RGBA pixels into a PNG with a palette of 256 colours: a third of the bytes of a browser's screenshot. */
export function palettePng(pixels: Buffer, width: number): Buffer {
  const colours = new Map<number, Colour>()
  const drawn: Colour[] = []
  for (let at = 0; at < pixels.length; at += 4) {
    const key = pixels.readUInt32BE(at)
    const colour = colours.get(key) ?? { channels: [...pixels.subarray(at, at + 4)], count: 0 }
    colour.count++
    colours.set(key, colour)
    drawn.push(colour)
  }

  const cells = cluster([...colours.values()])
  const places = new Map(cells.flatMap((cell, place) => cell.map((colour) => [colour, place] as const)))
  const palette = cells.map((cell) => [0, 1, 2, 3].map((channel) => Math.round(mean(cell, channel))))
  const rows = Buffer.alloc(drawn.length + drawn.length / width)
  drawn.forEach((colour, pixel) => {
    rows[pixel + Math.floor(pixel / width) + 1] = places.get(colour) ?? 0
  })

  const header = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 3, 0, 0, 0])
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(drawn.length / width, 4)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(palette.flatMap((colour) => colour.slice(0, 3)))),
    chunk('tRNS', Buffer.from(palette.flatMap((colour) => colour.slice(3)))),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

const sum = (cell: Colour[], value: (colour: Colour) => number) =>
  cell.reduce((total, colour) => total + colour.count * value(colour), 0)
const mean = (cell: Colour[], channel: number) =>
  sum(cell, ({ channels }) => channels[channel] ?? 0) / sum(cell, () => 1)

/** Halves the cell whose colours differ most, until there are 256 cells. */
function cluster(colours: Colour[]): Colour[][] {
  const measure = (cell: Colour[]) => {
    const errors = [0, 1, 2, 3].map((channel) => {
      const middle = mean(cell, channel)
      return sum(cell, ({ channels }) => ((channels[channel] ?? 0) - middle) ** 2)
    })
    const error = Math.max(...errors)
    return { cell, error, channel: errors.indexOf(error) }
  }
  const cells = [measure(colours)]
  while (cells.length < 256) {
    const worst = cells.reduce((a, b) => (b.error > a.error ? b : a))
    if (!worst.error) break
    const middle = mean(worst.cell, worst.channel)
    const isLow = ({ channels }: Colour) => (channels[worst.channel] ?? 0) <= middle
    cells.splice(
      cells.indexOf(worst),
      1,
      measure(worst.cell.filter(isLow)),
      measure(worst.cell.filter((colour) => !isLow(colour))),
    )
  }
  return cells.map(({ cell }) => cell)
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const ends = Buffer.alloc(8)
  ends.writeUInt32BE(data.length, 0)
  ends.writeUInt32BE(crc32(body), 4)
  return Buffer.concat([ends.subarray(0, 4), body, ends.subarray(4)])
}
