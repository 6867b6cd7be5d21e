/** A row of a server dictionary, such as the publishing platforms. */
export interface DictItem {
  /** The text shown; platform pictures are looked up by it. */
  dictLabel: string
  /** The value that requests carry. */
  dictValue: string
  /** A short label, used as a tab title. */
  remark?: string
}
