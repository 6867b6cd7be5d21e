import { expect, it } from 'vitest'
import { monthWheels } from './months'

it.each([
  ['2025-03-15', ['2025年 01-03', '2024年 04-12']],
  ['2025-01-31', ['2025年 01-01', '2024年 02-12']],
  ['2024-12-31', ['2024年 01-12']],
  ['2024-02-29', ['2024年 01-02', '2023年 03-12']],
])('offers on %s the months %j', (day, wheels) => {
  const shown = monthWheels(new Date(`${day}T12:00`)).map(
    ({ text, children }) => `${text} ${children[0]?.month.slice(5)}-${children.at(-1)?.month.slice(5)}`,
  )
  expect(shown).toEqual(wheels)
})
