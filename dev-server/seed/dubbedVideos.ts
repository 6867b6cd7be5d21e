/*
 * Builds six finished videos, one each for six values of `VideoSource`. What they share sits in
 * one record that every entry spreads first, followed by the fields of its own source, and small
 * helpers turn media names into addresses under `base`. A last pass fills in the address of the
 * video before mixing. The ids are left to the caller, as the return type says.
 */
import { GeneratorRule, VideoSource, VideoStatus } from '../../src/types/video'
import { languages } from './languages'
import type { DevVideo } from './videos'

/** Videos made by AI that have their lines, a voice and music: one of each kind. */
export function dubbedVideos(base: string): Omit<DevVideo, 'id'>[] {
  // One name gives both the video and its still, so each clip needs an .mp4 and a .webp of the
  // same name.
  const clip = (name: string) => ({
    videoUrl: `${base}/media/clips/${name}.mp4`,
    coverPic: `${base}/media/clips/${name}.webp`,
  })
  // Takes the name with its extension, because figures have a video as well as a still; `picture`
  // below adds .webp itself.
  const figure = (name: string) => `${base}/media/figures/${name}`
  const picture = (name: string) => `${base}/media/products/${name}.webp`

  // A finished state, with the times in order: generated from 20:14:05 to 20:16:41, then mixed
  // from 20:21:30 to 20:22:18. Music 803 is the third track of decorations.ts, and size 1 is 9:16
  // in creation.ts.
  const dubbed: DevVideo['record'] = {
    status: VideoStatus.generated,
    startMixing: 1,
    step: 4,
    videoSize: 1,
    timbreId: 505,
    languageId: languages.en.id,
    bgMusicId: 803,
    realTextContent:
      '雨停了，灯还亮着。睡前点上它，看十分钟书，手机放远一点，明天会是一个好天气。喜欢的朋友点左下角。',
    translateTextContent:
      'The rain has stopped and the lamp is still on. Read for ten minutes, put the phone away, and tomorrow will be a good day.',
    noMixingSubmitTime: '2026-03-02 20:14:05',
    noMixingGeneratorTime: '2026-03-02 20:16:41',
    mixingSubmitTime: '2026-03-02 20:21:30',
    mixingGeneratorTime: '2026-03-02 20:22:18',
  }
  // Without a picture, `usePic` is undefined and JSON leaves it out.
  const scene = (sceneIndex: number, sceneInfo: string, usePic?: string) => ({
    sceneIndex,
    sceneInfo,
    usePic,
  })
  // The defaults suit a shot with no transition after it, such as the last one; -1 also
  // accompanies '无转场'. Id 21 and its name '叠化' repeat an entry of `PARAMS` in aigc.ts.
  const shot = (sceneIndex: number, name: string, transitionCommand = '', transitionId = -1) => ({
    sceneIndex,
    sceneType: 1,
    ...clip(name),
    transitionCommand,
    transitionId,
  })

  const videos: Omit<DevVideo, 'id'>[] = [
    {
      name: { zh: '莉莉说口红', en: 'Lily on lipsticks' },
      product: 'lipstick',
      record: {
        ...dubbed,
        videoSource: VideoSource.driving,
        taskId: 'T27012207',
        baseVideoUrl: figure('lily.mp4'),
        coverPic: figure('lily.webp'),
        videoPrompt: '她对着镜头微笑，举起三支口红，说到喜欢的颜色时点点头，背景是午后的化妆台，光线柔和',
        startDriverPerson: 1,
        driverRule: 1,
      },
    },
    {
      name: { zh: '一盏灯的三个夜晚', en: 'Three nights of a lamp' },
      product: 'mushroom-lamp',
      record: {
        ...dubbed,
        videoSource: VideoSource.stitching,
        taskId: 'T27012208',
        useFilterId: 11,
        useFilterName: '暖阳',
        useFilterCoverPic: clip('mushroom-lamp').coverPic,
        sceneList: [
          shot(1, 'mushroom-lamp', '叠化', 21),
          shot(2, 'candle', '无转场'),
          shot(3, 'bunny-light'),
        ],
      },
    },
    {
      name: { zh: '慢慢亮起来', en: 'Light, slowly' },
      product: 'candle',
      record: {
        ...dubbed,
        videoSource: VideoSource.textToVideo,
        taskId: 'T27012209',
        sceneList: [
          {
            ...scene(1, '蜡烛在木桌上点燃，火光照亮旁边的书，镜头缓缓拉远，窗外下着小雨'),
            useSoundEffect: 1,
            soundEffectDesc: '雨声，火柴划过的声音',
          },
        ],
      },
    },
    {
      name: { zh: '两张图，两个场景', en: 'Two pictures, two scenes' },
      product: 'perfume',
      record: {
        ...dubbed,
        videoSource: VideoSource.imageToVideo,
        taskId: 'T27012210',
        needUseImg: true,
        generatorRule: GeneratorRule.references,
        referencePicList: [picture('perfume'), picture('tote-bag')],
        sceneList: [
          scene(1, '香水瓶立在花丛里，晨雾散开', picture('perfume')),
          scene(2, '女孩把香水放进帆布包，走向街角的咖啡店', picture('tote-bag')),
        ],
      },
    },
    {
      name: { zh: '杯子去野餐', en: 'The tumbler goes on a picnic' },
      product: 'tumbler',
      record: {
        ...dubbed,
        videoSource: VideoSource.imagesAndText,
        taskId: 'T27012211',
        referencePicList: [picture('tumbler')],
        sceneList: [scene(1, '草地上的野餐布，杯壁上挂着水珠')],
      },
    },
    {
      name: { zh: '换一副戴上', en: 'New earbuds on' },
      product: 'earbuds',
      record: {
        ...dubbed,
        videoSource: VideoSource.replacement,
        taskId: 'T27012212',
        baseVideoUrl: clip('headphones').videoUrl,
        replaceType: 2,
        replaceSource: picture('earbuds'),
        sceneList: [scene(1, '把头戴耳机换成无线耳机，其余不变')],
      },
    },
  ]
  // The clip is found by the product, so every product used above needs a clip of its name. The
  // last video starts from headphones.mp4 and gets earbuds.mp4 here. Spreading `dubbed` gave each
  // entry a record of its own, so setting the field on one leaves the others alone.
  for (const { product, record } of videos) record.noMixingUrl = clip(product).videoUrl
  return videos
}
