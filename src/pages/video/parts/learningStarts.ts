import type { Route } from '@/app/pages'

/** The first steps of a learning task, from 1 on. */
export const LEARNING_STARTS: Partial<Record<number, Route>> = {
  1: 'pages/video/learningMatrix/setTakeGoods/index',
  2: 'pages/video/learningMatrix/accounts/index',
  3: 'pages/video/redrawingVideo/setRddrawingVideo/index',
}
