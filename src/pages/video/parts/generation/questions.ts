import { useAsk } from '@/platform/pages'

/** What members are asked on several pages where AI makes something, in words that do not follow their language. */
export function useQuestions() {
  const ask = useAsk()
  const question = { picture: 'static/common/tips-img.png', confirmText: '确认' }
  return {
    mayDelete: () => ask({ ...question, content: '确认删除吗？', danger: true }),
    mayOverwrite: () => ask({ ...question, content: '重新编辑会覆盖已生成的效果图，确认继续吗？' }),
  }
}
