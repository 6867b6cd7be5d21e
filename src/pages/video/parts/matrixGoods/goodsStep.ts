import { isDeletedBy } from '@/common/js/deletion'
import type { Draft } from '@/common/js/draft'
import { isGone } from '@/common/js/loaded'
import { useReturn } from '@/common/js/questions'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { useNavigation } from '@/platform/pages'
import { MatrixTaskStatus } from '@/types/matrix'
import type { PublishType } from '@/types/publication'
import { useLeaving } from '../leaving'
import type { TaskGoods } from './taskGoods'

interface GoodsStepOptions {
  goods: TaskGoods
  task: Pick<
    Draft<{ status?: MatrixTaskStatus | number; publishType?: PublishType }>,
    'data' | 'failure' | 'load'
  >
  /** Saves what is chosen, and answers whether the server has it. */
  isSaved: () => Promise<boolean>
  /** The path that deletes the task. */
  deletion: string
}

/** The way out of a matrix task's first step. A task that was never saved goes with its page. */
export function useGoodsLeaving({ goods, task, isSaved, deletion }: GoodsStepOptions) {
  const { back } = useNavigation()
  const askToSave = useReturn()

  /** Answers whether the task is gone, or is to stay. */
  async function isDropped(): Promise<boolean> {
    // Another tab may have gone on with it.
    await loading.during(task.load())
    if (task.failure) return isGone(task.failure)
    if (task.data?.publishType) return true
    return (await isDeletedBy(() => SERVICE.POSTREQUEST(deletion), task.load)) || isGone(task.failure)
  }

  /** Where the server can't delete it, another tap leads out at once. */
  let isDropping = false
  async function drop() {
    if (!task.data?.publishType && !isDropping) {
      isDropping = true
      if (!(await isDropped())) return
    }
    back()
  }

  return useLeaving(async () => {
    const { status } = task.data ?? {}
    if (status === undefined || Number(status) !== Number(MatrixTaskStatus.making)) return void back()
    const answer = goods.isComplete && goods.isChanged ? await askToSave() : 'drop'
    if (answer === 'save' && (await isSaved())) back()
    if (answer === 'drop') await drop()
  })
}
