import { shallowReactive } from 'vue'
import type { useSavedRows } from '@/common/js/savedRows'
import { addMatrixShotVideo, isSameFile } from '@/common/js/util'
import { followChange } from '@/config/service/changes'
import type { MixCutShot, MixCutShotStuff } from '@/types/mixCut'

type Shots = Pick<ReturnType<typeof useSavedRows<MixCutShot>>, 'recordOf' | 'takeNews'>

/** Puts videos on shots one after the other, while the member goes on choosing. */
export function useMaterials(cutId: string, shots: Shots) {
  const onTheirWay = shallowReactive(
    new Map<MixCutShotStuff, { shotId: number; isAdded: Promise<boolean> }>(),
  )
  let last: Promise<unknown> = Promise.resolve()
  /** An answer was lost: the server may have a video that is not shown here. */
  let isUnclear = false

  async function addNow(shot: MixCutShot, material: MixCutShotStuff): Promise<boolean> {
    const isIt = ({ url }: MixCutShotStuff) => isSameFile(url, material.url)
    const count = () => shot.mixCutShotStuffList?.filter(isIt).length ?? 0
    const before = count()
    if (isUnclear) isUnclear = !(await shots.takeNews())
    if (isUnclear || count() > before) return !isUnclear
    const options = { showLoading: false }
    const reply = await shots.recordOf(shot.id)?.save(
      ({ mixCutShotStuffList = [] }) => ({ mixCutShotStuffList: [...mixCutShotStuffList, material] }),
      () => addMatrixShotVideo(cutId, shot.id, { mixCutShotStuffList: [material] }, options),
      options,
    )
    if (reply) return reply.code === 0
    isUnclear = !(await shots.takeNews())
    return count() > before
  }

  return {
    /** It is on the shot once the server has taken it. */
    add(shot: MixCutShot, material: MixCutShotStuff): void {
      const isAdded = last.then(() => addNow(shot, material)).finally(() => onTheirWay.delete(material))
      last = followChange(isAdded)
      onTheirWay.set(material, { shotId: shot.id, isAdded })
    },

    /** Those that the shot has or will have. */
    of: ({ id, mixCutShotStuffList }: MixCutShot): MixCutShotStuff[] => [
      ...(mixCutShotStuffList ?? []),
      ...[...onTheirWay].filter(([, { shotId }]) => shotId === id).map(([material]) => material),
    ],

    /** Answers whether all that are on their way have arrived. */
    async areAdded(): Promise<boolean> {
      return (await Promise.all([...onTheirWay.values()].map(({ isAdded }) => isAdded))).every(Boolean)
    },
  }
}
