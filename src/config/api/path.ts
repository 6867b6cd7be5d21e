export type Segment = string | number

/** Tag of a path whose values are encoded: a "/" or "?" in a value stays part of the value. */
export const path = (texts: TemplateStringsArray, ...values: Segment[]) =>
  String.raw({ raw: texts }, ...values.map(encoded))

/** What leads from one call to another, where a path is read: for "." and ".." even browsers leave out parts of it. */
const LEADS_ON = /[/\\]|^\.\.?$/

/** A value that ends a path. What leads on is encoded twice: many gateways decode a path before they pass it on. */
export function encoded(value: Segment): string {
  const text = encodeURIComponent(value)
  return LEADS_ON.test(String(value)) ? encodeURIComponent(text.replace(/\./g, '%2E')) : text
}
