import type { Draft } from '@/common/js/draft'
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

  /** Where the server can't delete it, another tap leads out at once. */
  let isDropping = false
  async function drop() {
    if (!task.data?.publishType && !isDropping) {
      isDropping = true
      // Another tab may have gone on with it.
      await loading.during(task.load())
      if (task.failure) return
      if (!task.data?.publishType && (await SERVICE.POSTREQUEST(deletion))?.code !== 0) return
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
