import { usePolling } from '@/common/js/polling'
import { LEARNING_MATRIX } from '@/common/js/records'
import { withoutSignature } from '@/common/js/util'
import { beforeOpenWork } from '@/common/js/work'
import { REDRAWING, type MatrixTaskDraft } from '../../parts/learning/task'
import { picturesIn } from './pictures'

/** A picture that was being drawn when the page was loaded anew appears once it has come. */
export function useAwaitedPicture(task: MatrixTaskDraft): void {
  function isAwaited() {
    const before = beforeOpenWork(REDRAWING, LEARNING_MATRIX, task.data!.id)
    return picturesIn(task.data!.matrixTaskShotList ?? []).some(
      ({ replacePic }) => withoutSignature(replacePic) === before,
    )
  }

  const { start } = usePolling({
    every: 3000,
    ask: async () => ((await task.takeNews()) ? { code: 0 } : undefined),
    take: isAwaited,
  })
  if (isAwaited()) void start()
}
