export interface MessageItem {
  messageId: number
  /** Shown as it comes. */
  createTime?: string
  /** The kind of message as a title. */
  typeStr?: string
  content?: string
  /** The page that the message leads to; push notifications use the same numbers. */
  jumpType?: number
  /** JSON text: an object with `orderNoList`, or the id of an activity. */
  jumpJson?: string
}

export interface UnreadCount {
  noReadNum?: number
}
