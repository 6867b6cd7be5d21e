import type { MatrixShotText, MatrixTaskShot } from '@/types/learningMatrix'

/** What a member can change of a line. */
export type LineTexts = Required<Pick<MatrixShotText, 'userTranslateText' | 'userAiTranslateText'>>

/** The server writes "null" for what it does not know. */
const known = (texts: (string | undefined)[]) => texts.filter((text) => text && text !== 'null')

/** Where an account sells, and in which language. */
export const placeText = (siteName?: string, languageName?: string) =>
  known([siteName, languageName]).join('/')

/** For whom a line is said, such as "tiktok-Emma(美国/英语)". */
export function speakerText({
  platform,
  nickName,
  siteName,
  accountLanguageName,
}: Pick<MatrixShotText, 'platform' | 'nickName' | 'siteName' | 'accountLanguageName'>): string {
  const place = placeText(siteName, accountLanguageName)
  return known([platform, nickName]).join('-') + (place && `(${place})`)
}

/** A line's texts as the server first had them; what it had none for stays as it is. */
export function firstTexts({ initTranslateText, initAiTranslateText }: MatrixShotText): Partial<LineTexts> {
  return {
    ...(initTranslateText && { userTranslateText: initTranslateText }),
    ...(initAiTranslateText && { userAiTranslateText: initAiTranslateText }),
  }
}

export const isChanged = (line: MatrixShotText) =>
  Object.entries(firstTexts(line)).some(([name, text]) => line[name as keyof LineTexts] !== text)

/** Takes what is said in the line with this id, whichever shot has it; an empty text changes nothing. */
export function setLine(shots: readonly MatrixTaskShot[], id: number, texts: Partial<LineTexts>): void {
  const line = shots.flatMap((shot) => shot.matrixTaskShotTextList ?? []).find((one) => one.id === id)
  if (!line) return
  line.userTranslateText = texts.userTranslateText || line.userTranslateText
  line.userAiTranslateText = texts.userAiTranslateText || line.userAiTranslateText
}
