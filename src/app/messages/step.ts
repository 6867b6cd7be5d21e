/*
 * Registers short labels for the steps of making and publishing a video, such as choosing a voice,
 * material, account or package.
 */
import { addTexts } from '.'

/**
 * Labels are not unique, so a step has to be identified by its key. camera and setTheLens read the
 * same in both languages, while level and level2 differ in Chinese but are both 'Layer' in
 * English.
 */
export const step = {
  video: { zh: '上传视频', en: 'Video' },
  text: { zh: '语言文案', en: 'Text' },
  timbre: { zh: '选择音色', en: 'Timbre' },
  language: { zh: '选择语言', en: 'Language' },
  material: { zh: '添加素材', en: 'Material' },
  music: { zh: '背景音乐', en: 'Music' },
  people: { zh: '选择形像', en: 'People' },
  account: { zh: '选择账号', en: 'Account' },
  publish: { zh: '设置发布', en: 'Publish' },
  product: { zh: '发布目标', en: 'Publishing Target' },
  bg: { zh: '背景选择', en: 'Background' },
  camera: { zh: '设置镜头', en: 'Set Camera' },
  level: { zh: '图层', en: 'Layer' },
  level2: { zh: '切换图层', en: 'Layer' },
  drainage: { zh: '引流授权', en: 'Drainage Auth' },
  goods: { zh: '带货授权', en: 'Carrying Goods' },
  setWeights: { zh: '设置分类', en: 'Set Classification' },
  setProfile: { zh: '设置资料', en: 'Set Profile' },
  selectVideo: { zh: '选择视频', en: 'Video' },
  target: { zh: '选择目标', en: 'Target' },
  package: { zh: '选择套餐', en: 'Package' },
  setText: { zh: '设置文案', en: 'Text' },
  youtubeAccount: { zh: '账号授权', en: 'Auth' },
  channel: { zh: '创建频道', en: 'Channel' },
  setTheLens: { zh: '设置镜头', en: 'Set Camera' },
  youtubeProfile: { zh: '设置资料', en: 'Profile' },
  chooseImage: { zh: '选择形象', en: 'Choose image' },
}

addTexts({ step })
