export type Segment = string | number

/** Tag of a path whose values are encoded: a "/" or "?" in a value stays part of the value. */
export const path = (texts: TemplateStringsArray, ...values: Segment[]) =>
  String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(value)))
