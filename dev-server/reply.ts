import type { Context } from 'hono'

/** The envelope of every answer: code 0 with the data. */
export function ok(c: Context, data?: unknown, total?: number) {
  return c.json({ code: 0, msg: '操作成功', msgEn: 'Success', success: true, data, total })
}

export function refuse(c: Context, msg: string, msgEn: string, code = 500) {
  return c.json({ code, msg, msgEn, success: false })
}

/** Thrown where a rule refuses the request; answered with `refuse`. */
export class Refusal extends Error {
  constructor(
    msg: string,
    public msgEn: string,
  ) {
    super(msg)
  }
}

/** One page of a list, as the app asks for it with `pageNum` and `pageSize`. */
export function page<T>(
  rows: T[],
  { pageNum = 1, pageSize = 10 }: { pageNum?: unknown; pageSize?: unknown },
): T[] {
  const size = Number(pageSize)
  return rows.slice((Number(pageNum) - 1) * size, Number(pageNum) * size)
}
