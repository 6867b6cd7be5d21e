export const message = {
  list: '/member/message/list',
  readAll: '/member/message/readAll',
  noReadCount: '/member/message/noReadCount',
} as const
