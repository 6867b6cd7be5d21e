import { oneAtATime } from '@/common/js/oneAtATime'
import { MIX_CUT, sendInTurn } from '@/common/js/records'
import { useSavedRows } from '@/common/js/savedRows'
import { queueOf } from '@/common/js/saveQueue'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { ShotTextLength, type MixCutShot } from '@/types/mixCut'
import { shotsOf } from '../../parts/keptShots'
import { useMaterials } from './materials'

export const MOST_SHOTS = 10
export const MOST_MATERIALS = 5

const hasOwnTexts = ({ mixCutShotTextList }: MixCutShot) =>
  mixCutShotTextList?.some(({ mixCutText }) => mixCutText) ?? false

/** It says something, and all its materials are there. */
export const isComplete = (shot: MixCutShot): boolean =>
  (!!shot.shotText || hasOwnTexts(shot)) && (shot.mixCutShotStuffList ?? []).every(({ url }) => url)

export const isTooShort = (shot: MixCutShot): boolean =>
  (shot.shotText ?? '').length < ShotTextLength.least && !hasOwnTexts(shot)

/** The shots of a task, which the server gets while the member edits them. */
export function useShots(cutId: string) {
  const { shotList, addShot, deleteShot, updateShot } = API.video.matrix
  const list = useSavedRows<MixCutShot>({
    of: shotsOf(cutId),
    queue: queueOf(MIX_CUT.name, cutId),
    ask: (options) => SERVICE.GETREQUEST(shotList(cutId), {}, options),
    send: (shot, options) => SERVICE.POSTREQUEST(updateShot, { ...shot, mixCutId: Number(cutId) }, options),
  })
  const materials = useMaterials(cutId, list)

  const addNow = () => SERVICE.POSTREQUEST(addShot(cutId))
  const add = oneAtATime(async () => {
    if (list.rows?.length === MOST_SHOTS) return
    await sendInTurn(MIX_CUT, cutId, addNow)
    await list.load()
  })

  return {
    list,
    materials,
    add,

    /** A new task begins with a shot, which another page or phone may have added meanwhile. */
    async load(): Promise<void> {
      await list.load()
      if (list.rows?.length !== 0) return
      await list.sendInTurn(async () => list.rows?.length || addNow())
      await list.load()
    },

    remove: (id: number) => list.remove(id, () => SERVICE.POSTREQUEST(deleteShot(id))),

    /** To be awaited before the member goes on: answers whether the server has everything. */
    async isStored(): Promise<boolean> {
      const stored = await loading.during(Promise.all([materials.areAdded(), list.storeAll()]))
      return stored.every(Boolean)
    },
  }
}
