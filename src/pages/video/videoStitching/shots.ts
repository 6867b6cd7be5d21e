import { NOT_CHOSEN, type AigcScene, type AigcTask } from '@/types/video'

/** Stands for one that is still to be added. */
export const NEW_SHOT = -1

const FEWEST = 2

export const newShot = (clip: Pick<AigcScene, 'videoUrl' | 'coverPic'>): AigcScene => ({
  sceneIndex: 0,
  sceneType: 1,
  ...clip,
  transitionCommand: '',
  transitionId: NOT_CHOSEN,
})

/** What a new record begins with. */
export const firstShots = (): AigcScene[] =>
  Array.from({ length: FEWEST }, (_, place) => ({
    ...newShot({ videoUrl: '', coverPic: '' }),
    sceneIndex: place + 1,
    transitionCommand: '转场名称',
  }))

/** Numbers the shots as they stand, with those that another phone has added, before the record is sent. */
export function withNumbers({ sceneList = [] }: AigcTask): Partial<AigcTask> {
  sceneList.forEach((shot, place) => (shot.sceneIndex = place + 1))
  return {}
}

/** What keeps shots from being stitched, as the member reads it. */
export function missingOf(shots: AigcScene[]): string | undefined {
  if (shots.length < FEWEST) return '镜头设置最少添加2个'
  const empty = shots.findIndex(({ videoUrl }) => !videoUrl)
  if (empty >= 0) return `请设置镜头${empty + 1}里的视频`
}
