/** What the server reads from the photo of an identity card. */
export interface IdCardText {
  name?: string
  sex?: string
  idNum?: string
}

/** Answered with the address of the page on which the member shows the face. */
export interface FaceApplication {
  idCardFront: string
  sex: string
  realName: string
  idCard: string
}

/** The answer of a face check, as a number or as text; anything else: still in progress. */
export const FaceResult = { passed: 1, failed: 2 } as const
