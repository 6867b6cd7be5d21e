import {
  RedrawSceneType,
  SourceVideoType,
  type MatrixTask,
  type SourceParseRequest,
} from '@/types/learningMatrix'
import { formOf, sourceOf, type SourceForm } from '../../parts/learning/source'

/** A picture of what takes the place of something in the source. */
interface Example {
  picture: string
  /** What is taken from the picture, and what that replaces. */
  use: string
  replaced: string
}

/** What the member hands in to be redrawn. */
export interface RedrawForm extends SourceForm {
  scene: RedrawSceneType
  product: Example
  model: Example
}

const PROMPT = /把参考图中的(.+?)替换图一中的(.+)/

/** The server has both texts as one sentence. */
export const promptOf = ({ use, replaced }: Example): string =>
  use && replaced ? `把参考图中的${use}替换图一中的${replaced}` : use

export function exampleOf(picture = '', prompt = ''): Example {
  const [, use = prompt, replaced = ''] = PROMPT.exec(prompt) ?? []
  return { picture, use, replaced }
}

/** What was handed in last, for another attempt. A text has no pictures to redraw. */
export function redrawFormOf(task: MatrixTask): RedrawForm {
  const source = formOf(task)
  const { file, text } = SourceVideoType
  return {
    ...source,
    sourceVideoType: source.sourceVideoType === text ? file : source.sourceVideoType,
    // The hint of the empty field tells that the number is up to the server then.
    expertShotCount: source.expertShotCount === '0' ? '' : source.expertShotCount,
    scene: (Number(task.sceneType) || RedrawSceneType.shape) as RedrawSceneType,
    product: exampleOf(task.exampleProductImg, task.examplePrompt),
    model: exampleOf(task.examplePeopleImg, task.examplePeoplePrompt),
  }
}

/** What keeps a source from being redrawn. */
export function missingIn(form: RedrawForm): string {
  const { sourceVideoType, video, sourceVideoLink, product, model } = form
  if (sourceVideoType === SourceVideoType.file && !video) return '请先上传原视频'
  if (sourceVideoType === SourceVideoType.link && !sourceVideoLink.trim()) return '请输入视频链接'
  return missingWords(product, '产品') || missingWords(model, '模特')
}

function missingWords({ picture, use, replaced }: Example, name: string): string {
  if (!picture) return ''
  if (!use.trim()) return `请填写${name}图片中使用的内容`
  return replaced.trim() ? '' : `请填写${name}图片替换中的内容`
}

export function redrawOf(form: RedrawForm): Omit<SourceParseRequest, 'id' | 'step'> {
  const { scene, product, model, expertShotCount } = form
  return {
    ...sourceOf(form),
    expertShotCount: expertShotCount || '0',
    sceneType: `${scene}`,
    exampleProductImg: product.picture,
    examplePrompt: promptOf(product),
    examplePeopleImg: model.picture,
    examplePeoplePrompt: promptOf(model),
  }
}
