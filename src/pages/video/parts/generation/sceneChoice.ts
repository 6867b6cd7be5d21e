import { computed, ref } from 'vue'
import { isSameFile, showToast, withoutSignature } from '@/common/js/util'
import { GENERATING, type Act } from '@/common/js/work'
import { API } from '@/config/api'
import { usePage } from '@/platform/pages'
import { VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import type { GenerationProgress } from './progress'

/** The picture that the member has chosen for each scene in this visit, by the scene's place. */
type Choice = Record<number, string>

/** For videos with such a choice: the server does not work on them while it waits for the member. */
export const GENERATING_BY_CHOICE: Act<AigcTask> = {
  ...GENERATING,
  isUnderWay: ({ needUseImg, showStartGeneratorButton, ...task }) =>
    GENERATING.isUnderWay(task) && !(needUseImg && showStartGeneratorButton),
}

/** The server draws pictures for this scene. */
export const isDrawing = ({ status }: AigcTask, { generatorStatus }: AigcScene) =>
  status === VideoStatus.generating && (generatorStatus === 0 || generatorStatus === 1)

/** The pictures of one scene can be drawn anew alone. */
export function drawingOf(id?: number): Act<AigcTask> {
  const sceneOf = ({ sceneList }: AigcTask) => sceneList?.find((scene) => scene.id === id)
  return {
    name: `drawing ${id}`,
    isUnderWay: (task) => isDrawing(task, sceneOf(task) ?? { sceneIndex: 0 }),
    workOf: (task) => (sceneOf(task)?.prePicUrlListVo ?? []).map(({ url }) => withoutSignature(url)).join(),
  }
}

/** What the server uses already stays. A picture that it offers no more is not chosen either. */
export function withChoice(scenes: AigcScene[] = [], choice: Choice): AigcScene[] {
  return scenes.map((scene, index) => {
    const chosen = scene.prePicUrlListVo?.find(({ url }) => isSameFile(url, choice[index]))
    return { ...scene, usePic: scene.usePic || chosen?.url }
  })
}

/** Lets the member choose among the pictures that the server draws for each scene before it makes the video. */
export function useSceneChoice({ task, start }: GenerationProgress) {
  const page = usePage()
  const choice = ref<Choice>({})
  const scenes = computed(() => withChoice(task.data?.sceneList, choice.value))
  return {
    isChosen: (index: number, url: string) => scenes.value[index]?.usePic === url,
    isComplete: () => scenes.value.every(({ usePic }) => usePic),
    choose(index: number, url: string): void {
      choice.value[index] = url
    },
    /** Has the server make the video from the chosen pictures. */
    async begin(): Promise<void> {
      const missing = scenes.value.findIndex(({ usePic }) => !usePic)
      if (missing < 0)
        return start(API.video.aigc.useImg, ({ sceneList }) => ({
          sceneList: withChoice(sceneList, choice.value),
        }))
      showToast(`请选择场景${missing + 1}里面的场景图`)
      const scene = page.scroller?.querySelectorAll('[data-scene]')[missing]
      scene?.scrollIntoView({ behavior: 'smooth', block: 'center' })
    },
  }
}

export type SceneChoice = ReturnType<typeof useSceneChoice>
