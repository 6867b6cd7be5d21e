/** Of several loads of one thing only the newest is handed to `take`; an answer that a later load overtook is dropped. */
export function newestOnly<Answer>(take: (answer: Answer) => void) {
  let newest = 0
  return async (load: Promise<Answer>): Promise<void> => {
    const mine = ++newest
    const answer = await load
    if (mine === newest) take(answer)
  }
}
