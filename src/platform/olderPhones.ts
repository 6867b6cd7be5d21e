/**
 * What the app and its libraries call and the oldest phones lack; `main.ts` imports it before all else. The versions
 * stand in `vite.config.ts`, and a journey starts the app without whatever they lack.
 */

function fill(owner: object, name: string, value: unknown): void {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}

for (const { prototype } of [Array, String])
  fill(prototype, 'at', function at(this: ArrayLike<unknown>, index: number) {
    return this[index < 0 ? this.length + index : index]
  })

fill(Array.prototype, 'findLast', function findLast<
  T,
>(this: T[], fits: (value: T, index: number, all: T[]) => unknown) {
  for (let index = this.length - 1; index >= 0; index--)
    if (fits(this[index]!, index, this)) return this[index]
})

fill(Object, 'hasOwn', (owner: object, name: PropertyKey) =>
  Object.prototype.hasOwnProperty.call(owner, name),
)

/** The address of a file in memory ends in such an id. A page without https needs this too, however new the phone is. */
fill(crypto, 'randomUUID', () => {
  const address = URL.createObjectURL(new Blob())
  URL.revokeObjectURL(address)
  return address.slice(-36)
})
