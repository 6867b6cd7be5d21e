import { path, type Segment } from './path'

export const send = {
  platformList: '/member/index/platform/list',
  list: '/member/video/list',
  authAccounts: '/member/video/account/publish/list',
  publish: '/member/video/publish',
  localUpload: '/member/video/localUpload',
  myPublish: '/member/video/publishList',
  activity: '/my/activity/publishVideoPageList',
  myPublishDetail: '/member/video/publishDetail',
  delete: '/member/video/deletePublish',
  sellDetail: '/member/video/publishSellDetail',
  getTimeConfig: '/member/video/account/time/config',
  /** Socket path. */
  aiTextSK: (memberId: Segment) => path`/ai/videoPush/v1/${memberId}`,
  videoAi: '/digital/video/ai/text/v3',
  textV3: '/digital/video/ai/text/v3',
  getPublishProductByVideoPublishId: '/member/product/getPublishProductByVideoPublishId',
  hotTopics: '/member/video/hotTopics',
  getPublistIds: '/member/video/account/publish/list/v1',
  privacy: {
    tiktok: '/member/video/account/private/level/',
    youtubeChannel: (accountId: Segment) => path`/member/video/account/channel/${accountId}`,
  },
} as const
