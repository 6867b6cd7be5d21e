import { watch, watchEffect } from 'vue'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { onUnload, useNavigation } from '@/platform/pages'
import { VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import { useAigcDraft } from '../wizard'
import { useVideoSizes } from './sizes'

interface InputForm {
  /** What the form fills or carries along. The server gets all of it at once, and nothing else. */
  fields: readonly (keyof AigcTask)[]
  /** Where the generation is followed. */
  progressPage: (task: AigcTask) => Route
}

export const emptyScene = (): AigcScene => ({
  sceneIndex: 1,
  sceneInfo: '',
  useSoundEffect: 0,
  soundEffectDesc: '',
})

/**
 * The page on which a member describes a video that AI is to make. What was described is stored when the page is left,
 * unless it was submitted.
 */
export function useGenerationInput({ fields, progressPage }: InputForm) {
  const { replace } = useNavigation()
  const draft = useAigcDraft()
  const sizes = useVideoSizes()
  let isSubmitted = false

  watchEffect(() => {
    const task = draft.data
    if (!task) return
    if (!task.sceneList?.length) task.sceneList = [emptyScene()]
    task.videoSize ||= sizes.data?.[0]?.value
  })

  async function send(path: string, options?: CallOptions): Promise<boolean> {
    const task = draft.data
    if (!task) return false
    const form = Object.fromEntries(fields.map((field) => [field, task[field]]))
    const reply = await draft.save({ ...form, shortVideoId: task.id }, (body) =>
      SERVICE.POSTREQUEST(path, body, options),
    )
    return reply?.code === 0
  }

  /** Answers whether the server has it; before another page writes into the record it must. */
  const store = (options?: CallOptions) => send(API.video.aigc.updateConfig, options)

  function follow() {
    isSubmitted = true
    const task = draft.data!
    // The one page of this family that names the record so.
    const route = progressPage(task)
    replace(route, route.includes('wenshengVideo') ? { shortVideoId: task.id } : { id: task.id })
  }

  // The answer to a submit can be lost, and a running task must not be described anew.
  watch(
    () => draft.data?.status === VideoStatus.generating,
    (isRunning) => isRunning && follow(),
  )
  onUnload(() => {
    if (!isSubmitted && draft.isChanged()) void store({ showLoading: false })
  })

  return {
    draft,
    sizes,
    store,
    async submit(): Promise<void> {
      if (await send(API.video.aigc.submitTask)) follow()
    },
  }
}

export type GenerationInput = ReturnType<typeof useGenerationInput>
