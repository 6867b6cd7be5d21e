import {
  ShotSplitConfig,
  SourceLanguage,
  SourceVideoType,
  type MatrixSource,
  type MatrixTask,
  type SourceParseRequest,
} from '@/types/learningMatrix'
import { fileOf, type SourceVideo } from './sourceVideo'

/** By what a source is taken apart into shots. */
export const SPLITS = [
  { value: ShotSplitConfig.byPicture, text: '按画面' },
  { value: ShotSplitConfig.byText, text: '按文案' },
]

/** What the member hands in, with what was written for the other kinds of sources. */
export interface SourceForm extends Required<Omit<MatrixSource, keyof SourceVideo>> {
  video?: SourceVideo
  [field: string]: unknown
}

/** What was handed in last, for another attempt. */
export function formOf(task: MatrixTask): SourceForm {
  const { sourceVideoName } = task
  return {
    sourceVideoType: (Number(task.sourceVideoType) || SourceVideoType.file) as SourceVideoType,
    sourceVideoLanguage: (Number(task.sourceVideoLanguage) || SourceLanguage.common) as SourceLanguage,
    shotSplitConfig: (Number(task.shotSplitConfig) || ShotSplitConfig.byPicture) as ShotSplitConfig,
    sourceVideoLink: task.sourceVideoLink ?? '',
    splitText: task.splitText ?? '',
    splitTime: String(task.splitTime ?? 0),
    expertShotCount: String(task.expertShotCount ?? 0),
    video: task.sourceVideoUrl ? { ...fileOf(task), sourceVideoName } : undefined,
  }
}

/** Whether there is a source of the chosen kind. */
export function hasSource({
  sourceVideoType,
  video,
  sourceVideoLink,
  splitText,
  splitTime,
}: SourceForm): boolean {
  if (sourceVideoType === SourceVideoType.file) return video !== undefined
  return sourceVideoType === SourceVideoType.link
    ? sourceVideoLink.trim() !== ''
    : splitText !== '' && splitTime !== ''
}

export function sourceOf(form: SourceForm): Omit<SourceParseRequest, 'id' | 'step'> {
  const { sourceVideoType, sourceVideoLanguage, shotSplitConfig, expertShotCount } = form
  const { splitText, splitTime, video = {} } = form
  const sourceVideoLink = form.sourceVideoLink.trim()
  const common = { sourceVideoType, sourceVideoLanguage, shotSplitConfig }
  if (sourceVideoType === SourceVideoType.file) return { ...common, ...fileOf(video) }
  if (sourceVideoType === SourceVideoType.link) return { ...common, sourceVideoLink, expertShotCount }
  return { ...common, splitText, splitTime, expertShotCount }
}

/**
 * What a task was made after, to be taken apart anew by its picture, with what is to be redrawn in it. A source behind a link has
 * no file.
 */
export function sourceByPicture(task: MatrixTask): Omit<SourceParseRequest, 'id' | 'step'> {
  const { sourceVideoUrl, sourceVideoLink, sourceVideoLanguage, expertShotCount, sceneType } = task
  const { exampleProductImg, examplePrompt, examplePeopleImg, examplePeoplePrompt } = task
  const source: MatrixSource & { sourceVideoType: SourceVideoType } = sourceVideoUrl
    ? { sourceVideoType: SourceVideoType.file, ...fileOf(task) }
    : { sourceVideoType: SourceVideoType.link, sourceVideoLink, expertShotCount }
  const redraw = { sceneType, exampleProductImg, examplePrompt, examplePeopleImg, examplePeoplePrompt }
  const shotSplitConfig = ShotSplitConfig.byPicture
  return { ...source, sourceVideoLanguage, shotSplitConfig, ...(sceneType && redraw) }
}
