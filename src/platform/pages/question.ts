import { ignoreDoubleTap } from '../doubleTap'
import { usePage } from './hooks'
import { pageOf } from './left'
import { alivePages, type OpenPage } from './stack'

export interface QuestionText {
  /** "Tips" unless given; the buttons have their usual texts too. */
  title?: string
  content?: string
  /** Address of a square picture on top of the dialog. */
  picture?: string
  cancelText?: string
  confirmText?: string
  /** False for news that has only to be read. */
  showCancel?: boolean
  /** What "yes" does cannot be taken back. */
  danger?: boolean
}

export interface Question {
  text: QuestionText
  answer: (isConfirmed?: boolean) => void
}

/**
 * Lets a page ask its member, in a dialog over that page: `if (!(await ask({ content }))) return`. True is the main
 * button's answer, false the other one's. Nothing is none: the phone's back key, a newer question, or the page was left. A
 * question about what lasts only until something has ended goes with that.
 */
export function useAsk() {
  return askOver(usePage())
}

/** The same over the page that is on top now, or that of `left`, for functions outside of components that a tap calls. */
export function currentAsk(left?: AbortSignal) {
  return askOver(pageOf(left))
}

function askOver(page: OpenPage | undefined) {
  return (text: QuestionText, until?: Promise<unknown>): Promise<boolean | undefined> => {
    if (page?.question) {
      page.question.answer()
      // Its dialog stays open for the new question, which a tap on its way to the old one would answer.
      ignoreDoubleTap()
    }
    return new Promise((resolve) => {
      const question: Question = {
        text,
        answer(isConfirmed) {
          if (page?.question === question) page.question = undefined
          resolve(isConfirmed)
        },
      }
      if (page && alivePages().includes(page)) page.question = question
      else question.answer()
      const end = () => question.answer()
      until?.then(end, end)
    })
  }
}
