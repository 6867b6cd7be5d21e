import { GeneratorRule, type AigcTask } from '@/types/video'

/** Between two frames, or after the example of other pictures, a video is described in one scene. */
export function switchMode(task: AigcTask): void {
  const { frames, references } = GeneratorRule
  task.generatorRule = task.generatorRule === frames ? references : frames
  task.sceneList = task.sceneList?.slice(0, 1)
}

/** What is missing of the two frames, as the member reads it. */
export function missingFrame({ firstImg, lastImg }: AigcTask): string | undefined {
  if (!lastImg) return '请选择尾帧图'
  if (!firstImg) return '请选择首帧图'
}
