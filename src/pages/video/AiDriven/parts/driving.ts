import { getMediaType } from '@/common/js/util'
import { ENGLISH } from '@/types/creation'
import { MakingType, type AigcTask } from '@/types/video'
import { voiceOf } from '../../parts/voices/savedVoice'

/** What keeps a figure from being driven, as the member reads it. The form itself asks for material and scene. */
export function missingOf(task: AigcTask): string | undefined {
  const { startDriverPerson: speaks, startDriverAction: moves, actionSource, baseVideoUrl = '' } = task
  if (!speaks && !moves) return '请选择AI说话或AI动作'
  if (speaks && !voiceOf(task)) return '请选择音色'
  if (moves && getMediaType(baseVideoUrl) === 'VIDEO') return '若要开启AI动作，只能上传图片'
  if (moves && !actionSource) return '请上传AI动作视频'
  if (speaks && moves) return 'AI说话和AI动作二选一'
}

/** How a save tells the voice. The library's speak English until there are lines, which have a language of their own. */
export function spokenBy(task: AigcTask): Partial<AigcTask> {
  const voice = voiceOf(task)
  const isOwn = voice?.timbreMaking === MakingType.own
  const languageId = (task.realTextContent && task.languageId) || ENGLISH
  return { id: task.id, ...voice, ...(!isOwn && { languageId }) }
}
