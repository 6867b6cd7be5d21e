import { LANMSG } from '@/app/store'
import { useAsk } from '@/platform/pages'

/** Tells that the videos of a task have no account. Answers whether the member wants to make others. */
export function useNoAccounts() {
  const ask = useAsk()
  return () =>
    ask({
      title: LANMSG.tips,
      picture: 'static/common/tips-img.png',
      content: '该视频暂未关联账号，请重新视频制作',
      confirmText: '去制作',
    })
}
