import type { Route } from '@/app/pages'
import { fieldsOf } from '@/common/js/util'
import { API } from '@/config/api'
import { useNavigation } from '@/platform/pages'
import type { AigcScene, AigcTask } from '@/types/video'
import { useAigcDraft } from '../drafts'
import { useSubmission } from './submission'

interface InputForm {
  /** What the form fills or carries along. The server gets all of it at once, and nothing else. */
  fields: readonly (keyof AigcTask)[]
  /** Puts in what a new record lacks. */
  complete?: (task: AigcTask) => void
  /** Where the generation is followed. */
  progressPage: (task: AigcTask) => Route
}

/** What the server gets where a record has none of these. */
const EMPTY: Partial<AigcTask> = {
  title: '',
  firstImg: '',
  lastImg: '',
  referencePicList: [],
  baseVideoUrl: '',
  coverPic: '',
  replaceSource: '',
}

const emptyScene = (): AigcScene => ({
  sceneIndex: 1,
  sceneInfo: '',
  useSoundEffect: 0,
  soundEffectDesc: '',
})

/** The page on which a member describes a video that AI is to make. */
export function useGenerationInput({ fields, complete, progressPage }: InputForm) {
  const { replace } = useNavigation()
  const draft = useAigcDraft((task) => {
    complete?.(task)
    if (!task.sceneList?.length) task.sceneList = [emptyScene()]
  })

  const submission = useSubmission({
    draft,
    size: 'videoSize',
    form: (task) => ({
      ...fieldsOf({ ...EMPTY, ...task }, ...fields),
      shortVideoId: task.id,
    }),
    storePath: API.video.aigc.updateConfig,
    submitPath: API.video.aigc.submitTask,
    follow(task) {
      // The one page of this family that names the record so.
      const route = progressPage(task)
      replace(route, route.includes('wenshengVideo') ? { shortVideoId: task.id } : { id: task.id })
    },
  })

  return { draft, ...submission }
}
