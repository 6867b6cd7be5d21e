import { TitleKind } from '../../src/types/creation'
import type { VideoSizeOption } from '../../src/types/video'
import type { Text } from './text'

/** The start of the names that the server proposes; the day follows. */
export const TITLES: Record<TitleKind, Text> = {
  [TitleKind.voice]: { zh: '我的音色', en: 'My voice' },
  [TitleKind.figure]: { zh: '我的形象', en: 'My look' },
  [TitleKind.video]: { zh: '我的视频', en: 'My video' },
  [TitleKind.mixCut]: { zh: '混剪矩阵', en: 'Mix' },
  [TitleKind.learningMatrix]: { zh: '学习矩阵', en: 'Lesson' },
}

export const VIDEO_SIZES: VideoSizeOption[] = [
  { value: 1, text: '9:16' },
  { value: 2, text: '16:9' },
]
