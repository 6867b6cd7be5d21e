/*
 * Fixed choices for AI generation: prompts to begin with, what a video can have replaced, and its
 * filters and transitions. `PARAMS` goes by position, with filters at index 0 and transitions at
 * index 1, so swapping the two lists changes their meaning. Its `example` values have neither base
 * address nor file extension, unlike the full addresses in dubbedVideos.ts. That module also
 * repeats filter 11, transition 21 and replace type 2 by number, so renumbering here has to be
 * followed there.
 */
import type { Text } from './text'

/**
 * Title, tips and prompt each exist in both languages.
 */
export interface DevTemplate {
  /**
   * Unique among the templates only; the ids in `PARAMS` and the values in `REPLACE_TYPES` are
   * counted separately.
   */
  id: number
  title: Text
  tips: Text
  /**
   * A complete prompt that can be used as it stands.
   */
  prompt: Text
}

/** Prompts to begin with, for every kind of generation. */
export const TEMPLATES: DevTemplate[] = [
  {
    id: 1,
    title: { zh: '产品特写', en: 'Product close-up' },
    tips: {
      zh: '适合小件商品。写明材质、光线和镜头的移动，画面里只留一件主体，背景越干净越好，颜色不要超过三种，生成的效果会更稳定。',
      en: 'For small goods. Name the material, the light and how the camera moves, and keep one thing in the picture.',
    },
    prompt: {
      zh: '柔和的侧光下，产品在木质桌面上缓慢旋转，微距镜头，浅景深，电影质感。',
      en: 'The product turns slowly on a wooden table in soft light from the side, macro lens, shallow focus, like a film.',
    },
  },
  {
    id: 2,
    title: { zh: '模特街拍', en: 'A model in the street' },
    tips: { zh: '写明人物、动作和地点。', en: 'Say who, doing what, and where.' },
    prompt: {
      zh: '年轻女孩背着帆布包走过阳光斑驳的街道，回头微笑，跟拍镜头。',
      en: 'A young woman with a tote bag walks down a street in dappled sun, looks back and smiles; the camera follows.',
    },
  },
  {
    id: 3,
    title: { zh: '节日氛围', en: 'Festive mood' },
    tips: { zh: '', en: '' },
    prompt: {
      zh: '圣诞树前的礼物盒慢慢打开，暖色灯串虚化，雪花飘落。',
      en: 'A present opens slowly before a Christmas tree, warm lights out of focus, snow falling.',
    },
  },
]

/** What can be replaced in a video. */
export const REPLACE_TYPES = [
  { value: 1, text: { zh: '人物', en: 'Person' } },
  { value: 2, text: { zh: '商品', en: 'Product' } },
  { value: 3, text: { zh: '背景', en: 'Background' } },
]

/** By kind: filters, transitions. `example` is a picture of media/. */
export const PARAMS = [
  [
    { id: 11, name: { zh: '暖阳', en: 'Warm sun' }, example: 'clips/mushroom-lamp' },
    { id: 12, name: { zh: '清透蓝', en: 'Clear blue' }, example: 'clips/mini-fan' },
    { id: 13, name: { zh: '奶油', en: 'Cream' }, example: 'clips/headphones' },
    { id: 14, name: { zh: '粉雾', en: 'Pink haze' }, example: 'clips/tumbler' },
    { id: 15, name: { zh: '夜色胶片', en: 'Night film' }, example: 'clips/bunny-light' },
  ],
  [
    { id: 21, name: { zh: '叠化', en: 'Dissolve' }, example: 'clips/candle' },
    { id: 22, name: { zh: '左滑', en: 'Slide left' }, example: 'clips/earbuds' },
    { id: 23, name: { zh: '闪白', en: 'Flash to white' }, example: 'clips/perfume' },
    { id: 24, name: { zh: '旋转放大', en: 'Spin and zoom' }, example: 'clips/lipstick' },
  ],
]
