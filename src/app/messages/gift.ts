/*
 * Registers the wording of the gift package offer, from its title and price to the list of
 * benefits and the purchase button. Importing it fills the gift namespace of both language tables.
 */
import { addTexts } from '.'

/**
 * Benefits 1 to 5 each take a heading digitalN and the halves itemN and descN, which read as one
 * sentence around a number: 3 gives "Support customization 3 times, customize your exclusive
 * image". The English halves carry the spaces next to the number, so trimming them would run the
 * words together.
 */
export const gift = {
  title: {
    zh: '带货助力优惠大礼包来袭！',
    en: 'Bringing goods to help with discounts and gift packages is coming！',
  },
  salePrice: { zh: '售价：', en: 'Price：' },
  digital1: { zh: '定制数字人', en: 'Customized digital humans' },
  item1: { zh: '支持自定义', en: 'Support customization ' },
  desc1: { zh: '次，定制您的专属形象', en: ' times, customize your exclusive image' },
  digital2: { zh: '预设数字人', en: 'Preset digital person' },
  item2: { zh: '支持使用平台预设数字人', en: 'Support the use of ' },
  desc2: {
    zh: '个，一键开启带货',
    en: ' pre-set digital people on the platform, enabling one click activation of e-commerce',
  },
  digital3: { zh: '音色语言', en: 'Timbre language' },
  item3: { zh: '支持任意使用', en: 'Supports the use of ' },
  desc3: { zh: '种语言', en: ' languages at will' },
  digital4: { zh: '视频时长', en: 'Video duration' },
  item4: { zh: '免费时长', en: 'Free duration of ' },
  desc4: { zh: '分钟', en: ' minutes' },
  digital5: { zh: '平台账号', en: 'Platform account' },
  item5: { zh: '免费添加', en: 'Add ' },
  desc5: { zh: '个账号', en: ' accounts for free' },
  videoNum: { zh: '视频时长', en: 'Video duration' },
  tips1: { zh: '免费视频时长总共为', en: 'The total duration of free videos is' },
  tips2: {
    zh: '分钟，生成“无数字人视频时长”，“有数字人视频时长”，“ 混剪生成视频时长” 当前展示为总计',
    en: "Minutes, generate 'no digital person video duration', 'digital person video duration', 'mixed clip generated video duration', currently displayed as total",
  },
  confirmBuy: { zh: '确认购买', en: 'Confirm Buy' },
}

addTexts({ gift })
