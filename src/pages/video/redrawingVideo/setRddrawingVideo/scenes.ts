import { RedrawSceneType, type MatrixTask } from '@/types/learningMatrix'

/** How a source can be redrawn. */
export const SCENES = [
  {
    value: RedrawSceneType.shape,
    text: '同形替换',
    note: '适合替换外形高度相似的产品或人物，模仿效果更逼真。',
  },
  { value: RedrawSceneType.idea, text: '创意复刻', note: '模仿翻拍视频的创意，不要求同类产品。' },
  {
    value: RedrawSceneType.story,
    text: '视频重拍',
    note: '根据原视频的剧情脚本翻牌新的视频，创作空间大。',
  },
] as const

/** Asks the member to look at what was redrawn. */
export function lookText(task?: MatrixTask): string {
  const scene = SCENES.find(({ value }) => value === Number(task?.sceneType))
  return `请查看${scene?.text ?? ''}效果的新图`
}
