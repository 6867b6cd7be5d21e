/** Works through a list, with no more than a few of it under way. Who empties the list ends it. */
export async function fewAtATime<Item>(
  most: number,
  items: Item[],
  work: (item: Item) => Promise<unknown>,
): Promise<void> {
  async function goOn(): Promise<void> {
    const item = items.shift()
    if (item === undefined) return
    await work(item)
    return goOn()
  }
  await Promise.all(Array.from({ length: most }, goOn))
}
