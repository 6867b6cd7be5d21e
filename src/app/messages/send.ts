/*
 * Registers the wording for publishing videos: title and schedule, the list of posts, the state
 * per account, sales figures, and the warnings before something is sent twice or written text is
 * lost. Importing the module adds both languages under send.
 */
import { addTexts } from '.'

/**
 * publishUnclear is for an attempt without an answer, which may or may not have gone out;
 * publishedBefore is for content that was submitted and then edited, where publishing sends the
 * new version as well. The three warnings about texts differ in what is lost: textsLost on leaving
 * the page, textsReplaced when one text overwrites those of the other accounts, textsRewritten
 * when AI rewrites every account, edited ones included.
 */
export const send = {
  shortVideoTitle: { zh: '请输入视频标题', en: 'Please enter the video title' },
  timeTips: { zh: '请选择定时发布时间', en: 'Please select a scheduled release time' },
  listProfit: { zh: '已获得佣金', en: 'Profit' },
  listItemDetail: { zh: '发布详情', en: 'Publish detail' },
  listItemDel: { zh: '删除', en: 'Delete' },
  listPupDel: { zh: '删除视频', en: 'Delete video' },
  listPupDelTips: {
    zh: '删除视频后将无法恢复,确定删除视频吗？',
    en: 'After deleting a video, it cannot be restored. Are you sure you want to delete the video?',
  },
  listPageTitle: { zh: '发布列表', en: 'Publish list' },
  listSendBtn: { zh: '发布', en: 'Publish' },
  detailSendStatus: { zh: '发布状态', en: 'Publish status' },
  detailSendInfo: { zh: '发布信息', en: 'Publish information' },
  hasbeenPublished: { zh: '个账号已经发布', en: 'an account has been published' },
  beingPublished: { zh: '个账号正在发布中', en: 'An account is being published' },
  failedAccount: { zh: '个账号发布失败', en: 'Account publishing failed' },
  detailPrice: { zh: '零售价', en: 'Price' },
  detailProfit: { zh: '每单赚', en: 'Profit' },
  detailProductNo: { zh: '商品编码', en: 'No.' },
  detailSendTime: { zh: '提交时间', en: 'Submission time' },
  effectTitle: { zh: '数据总览', en: 'Data overview' },
  effectItem1: { zh: '订单', en: 'Order' },
  effectItemUnit: { zh: '个', en: '' },
  effectItem2: { zh: '商品销量', en: 'Count' },
  effectItem3: { zh: '销售额', en: 'Amount' },
  effectItem4: { zh: '总佣金', en: 'Profit' },
  effectProfitItem4: { zh: '销量', en: 'Sales' },
  effectProcutItem21: { zh: '售卖', en: 'sales' },
  accountMaster3: { zh: '未设置账号权限', en: 'Permissions not set' },
  account: { zh: '账号', en: 'Account' },
  publishUnclear: {
    zh: '上一次发布没有收到回复，视频可能已经发出。再次发布可能会重复。',
    en: 'Your last attempt was not answered, so the video may have gone out already. Publishing again may send it twice.',
  },
  publishedBefore: {
    zh: '修改前的内容已经提交发布。再次发布，现在的内容也会发出去。',
    en: 'What was here before your changes has been sent already. Publishing again sends this version too.',
  },
  publishAgain: { zh: '再次发布', en: 'Publish again' },
  textsLost: {
    zh: '离开后，已填写的文案不会保留。确定离开吗？',
    en: 'What you have written will be lost. Leave anyway?',
  },
  textsReplaced: {
    zh: '其他账号已填写的文案将被当前文案替换。确定继续吗？',
    en: 'This text will replace what you have written for the other accounts. Continue?',
  },
  textsRewritten: {
    zh: 'AI将为所有账号重新仿写，您修改过的文案会被替换。确定继续吗？',
    en: 'AI will rewrite the texts of all accounts, including those that you have changed. Continue?',
  },
}

addTexts({ send })
