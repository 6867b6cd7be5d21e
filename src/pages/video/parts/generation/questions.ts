import { useAsk } from '@/platform/pages'

/** What members are asked on several pages where AI makes something, in words that do not follow their language. */
export function useQuestions() {
  const ask = useAsk()
  const question = { picture: 'static/common/tips-img.png', confirmText: '确认' }
  return {
    mayDelete: () => ask({ ...question, content: '确认删除吗？', danger: true }),
    mayOverwrite: () => ask({ ...question, content: '重新编辑会覆盖已生成的效果图，确认继续吗？' }),
    mayMakeAgain: () => ask({ ...question, content: '重新生成将覆盖当前效果，确认继续吗？' }),
    mayReplaceText: () => ask({ ...question, content: '场景模板将覆盖已填写的描述，确认继续吗？' }),
    mayKeepOneScene: () => ask({ ...question, content: '切换模式后仅保留第一个场景，确认继续吗？' }),
  }
}
