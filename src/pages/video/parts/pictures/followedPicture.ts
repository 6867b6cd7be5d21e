import { watch } from 'vue'
import type { Route } from '@/app/pages'
import { PICTURES } from '@/common/js/records'
import { hasFailed } from '@/common/js/work'
import { useNavigation, usePage } from '@/platform/pages'
import { GeneratorType, VideoStatus, type AiImageTask } from '@/types/video'
import { useFollowed, useFollowedAnew } from '../generation/followed'
import { useQuestions } from '../generation/questions'

/** The pictures that AI makes for the page's `id`, and the way back to their description. */
export function useFollowedPicture(every: number) {
  const { id = '' } = usePage().query
  const { open, replace } = useNavigation()
  const { mayOverwrite } = useQuestions()
  const task = useFollowed(PICTURES, id, every)
  useFollowedAnew(task)

  // Lists open drafts here as well.
  watch(
    () => task.data?.status === VideoStatus.making && !hasFailed(task.data),
    (isDraft) => isDraft && replace(inputPageOf(task.data!), { id }),
  )

  return {
    id,
    task,
    async editAgain(): Promise<void> {
      if (task.data?.status === VideoStatus.generated && !(await mayOverwrite())) return
      const isFromText = task.data?.generatorType === GeneratorType.textToImage
      ;(isFromText ? replace : open)(inputPageOf(task.data!), { id })
    },
  }
}

export type FollowedPicture = ReturnType<typeof useFollowedPicture>

const inputPageOf = ({ generatorType }: AiImageTask): Route =>
  generatorType === GeneratorType.imageToImage
    ? 'pages/video/imageToImage/index'
    : 'pages/video/textToImage/index'

export const titleOf = (generatorType?: number | string) =>
  Number(generatorType) === GeneratorType.textToImage ? '文生图' : '图生图'
