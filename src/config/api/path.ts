export type Segment = string | number

/** Tag of a path whose values are encoded: a "/" or "?" in a value stays part of the value. */
export const path = (texts: TemplateStringsArray, ...values: Segment[]) =>
  String.raw({ raw: texts }, ...values.map(encoded))

/** For "." and ".." browsers leave out parts of a path, also where the dots are encoded, unless that is done twice. */
const encoded = (value: Segment) =>
  /^\.\.?$/.test(String(value)) ? String(value).replace(/\./g, '%252E') : encodeURIComponent(value)
