import type { MessageTable } from '@/app/messages'
import type { MemberTaskProcess } from '@/types/home'

/** What the app hands to the page of a drill. */
export interface DrillAccount extends MemberTaskProcess {
  getTk: string
  /** The products that give the keywords to search for. */
  GoodsArr?: { title: string }[]
}

type HomeText = Exclude<keyof MessageTable['home'], 'title'>

interface DrillStep {
  icon: 'login' | 'search' | 'recommend'
  /** In the header of the steps. */
  label: HomeText
  /** In the bar of the page. */
  title: HomeText
  tips: [HomeText, HomeText]
  /** What the member pastes into the phone. */
  paste?: 'account' | 'keywords'
}

export interface DrillTask {
  /** Counts the days done and the days needed. */
  days: 'searchDays' | 'activeRecommendDays'
  steps: DrillStep[]
  /** Tells that today's part is done. */
  doneText: HomeText
}

const login: DrillStep = {
  icon: 'login',
  label: 'LogTK',
  title: 'LogTK',
  tips: ['doubleClickTK', 'andlogin'],
  paste: 'account',
}

export const searchDrill: DrillTask = {
  days: 'searchDays',
  steps: [
    login,
    {
      icon: 'search',
      label: 'BrushSearch',
      title: 'searchKeyword',
      tips: ['clickTiktok', 'videosThem'],
      paste: 'keywords',
    },
    {
      icon: 'recommend',
      label: 'BrushRecommendation',
      title: 'BrushRecommendation',
      tips: ['clickFORYOU', 'andSwipeThrough'],
    },
  ],
  doneText: 'TodaysCompleted',
}

export const activityDrill: DrillTask = {
  days: 'activeRecommendDays',
  steps: [
    login,
    {
      icon: 'recommend',
      label: 'BrushActivity',
      title: 'BrushActivity',
      tips: ['pleaseAppropriate', 'likeFollowers'],
    },
  ],
  doneText: 'todayActivityComplete',
}
