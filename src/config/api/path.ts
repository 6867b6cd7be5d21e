export type Segment = string | number

/** Tag of a path whose values are encoded: a "/" or "?" in a value stays part of the value. */
export const path = (texts: TemplateStringsArray, ...values: Segment[]) =>
  String.raw({ raw: texts }, ...values.map(encoded))

/**
 * A value that ends a path. For "." and ".." browsers leave out parts of it, also where the dots are encoded, unless that is
 * done twice.
 */
export const encoded = (value: Segment) =>
  /^\.\.?$/.test(String(value)) ? String(value).replace(/\./g, '%252E') : encodeURIComponent(value)
