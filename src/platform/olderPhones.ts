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

/** The address of a file in memory ends in such an id. A page without https needs this too, however new the phone is. */
fill(crypto, 'randomUUID', () => {
  const address = URL.createObjectURL(new Blob())
  URL.revokeObjectURL(address)
  return address.slice(-36)
})
