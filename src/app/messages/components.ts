/*
 * Supplies the wording of shared pieces of the interface: rename dialogs, the gift offer, the
 * prompt before a broadcast, the draft prompt, product cards, the SKU and privacy popups, and the
 * location notice. The entries lie flat in one namespace, so the start of a key, such as goodsItem
 * or privacyPopup, is what keeps the groups apart. They reach both language tables through
 * addTexts when the module loads.
 */
import { addTexts } from '.'

/**
 * The digit in the renameEdit keys joins a heading to its input hint: 3 is a video name, 4 a
 * matrix title. In the draft prompt, exitCancelText is the choice that leaves without saving, as
 * exitContentInfo warns, so it must not be wired to staying on the page.
 */
export const components = {
  renameEditTips3: { zh: '编辑视频名称', en: 'Edit video name' },
  renameEditInput3: { zh: '请输入您的视频名称', en: 'Please enter your video name' },
  renameEditTips4: { zh: '编辑矩阵标题名称', en: 'Edit matrix title name' },
  renameEditInput4: { zh: '请输入您的矩阵标题名称', en: 'Please enter your matrix title name' },
  greetGiftClose: {
    zh: '是否确认关闭当前入驻优惠大礼包购买优惠？',
    en: 'Are you sure to close the current preferential package purchase offer? ',
  },
  greetGiftForever: { zh: '永久关闭', en: 'permanently closed' },
  greetGiftNotWeek: { zh: '本周不再提醒', en: 'No more reminders this week' },
  greetGiftConfirmClose: { zh: '确认并关闭', en: 'Confirm and close ' },
  greetGiftReBuy: {
    zh: '可以在我的个人中心重新购买入驻礼包哦～',
    en: 'You can purchase a new entry gift package in my personal center',
  },
  playAlertTitle: { zh: '是否立即开播？', en: 'Do you want to start broadcasting immediately?' },
  playAlertPlayBtn: { zh: '立即开播', en: 'Start broadcasting immediately' },
  playAlertRoomBtn: { zh: '先装修直播间', en: 'First, decorate the live streaming room' },
  playAlertLoadingTips: { zh: 'AI内容生成中', en: 'AI content generation in progress' },
  playAlertLiveStatusTips: {
    zh: '当前通道已有直播正在进行，请先结束后再开始新的直播。',
    en: 'There is already a live stream in progress on the current channel. Please end it before starting a new one.',
  },
  playAlertDeviceStatusTips: { zh: 'AI设备占用', en: 'AI device occupancy' },
  renameTips: { zh: '请输入名称', en: 'Please enter your name' },
  exitContentInfo: {
    zh: '是否保存草稿？直接退出不会保存已编辑内容。',
    en: 'Do you want to save the draft? Exiting directly will not save the edited content.',
  },
  exitConfirmText: { zh: '保存', en: 'Save' },
  exitCancelText: { zh: '直接退出', en: 'Exit' },
  goodsItemProductNo: { zh: '商品编号', en: 'No.' },
  goodsItemCommission: { zh: '佣金', en: 'Commission' },
  goodsItemMarketPrice: { zh: '零售价', en: 'Price' },
  goodsItemHasSelect: {
    zh: '该商品已在通用商品库选过～',
    en: 'This product has already been selected in the general merchandise library~',
  },
  goodsItemNotSelect: {
    zh: '该商品不适用您所选的账号～',
    en: 'This product is not applicable to the account you have selected~',
  },
  skuPopupSkuCategory: { zh: '颜色分类', en: 'Color classification' },
  skuPopupPrice: { zh: '零售价', en: 'Price' },
  skuPopupCommission: { zh: '佣金', en: 'Commission' },
  privacyPopupTitle: { zh: '请设置隐私信息', en: 'Please set privacy information' },
  privacyPopupComment: { zh: '允许评论', en: 'Allow comment' },
  privacyPopupHepai: { zh: '允许合拍', en: 'Allow to beat' },
  privacyPopupShare: { zh: '允许转发', en: 'Allow forwarding' },
  privacyPopupContent: { zh: '内容披露', en: 'Content Disclosure' },
  privacyPopupMyBrand: { zh: '您的品牌', en: 'Your brand' },
  privacyPopupBrandToggle: { zh: '品牌内容', en: 'Brand content' },
  privacyPopupChannel: { zh: '频道', en: 'Channel' },
  privacyPopupChannelPlh: { zh: '请选择频道', en: 'Please select a channel' },
  privacyPopupForChild: { zh: '是否面向儿童', en: 'For Child' },
  takeGoodsTitle: { zh: '发布类型', en: 'Publish type' },
  takeGoodsTitleAddSelect: { zh: '点击添加选品', en: 'Click to add selection' },
  popupWifiContent: {
    zh: '获取位置信息已禁用,是否去开启？',
    en: 'Getting location information has been disabled. Do you want to enable it?',
  },
}

// The property name becomes the namespace in both tables. Object.assign replaces a namespace as a
// whole, so a second call with components would drop these texts instead of merging with them.
addTexts({ components })
