/** The body of every reply of the API server. */
export interface ReplyEnvelope<T = unknown> {
  /** 0 is success. */
  code: number
  /** Chinese text */
  msg?: string
  /** English text */
  msgEn?: string
  data?: T
  success?: boolean
  /** On paged lists: the rows of all pages. */
  total?: number
}
