/*
 * Runs `settle` against scripted answers and records each question in the order it was asked. A
 * case therefore fixes both the voices that are left and the way there, including which questions
 * must not be asked.
 */
import { expect, it } from 'vitest'
import { settle } from './taskVoice'

const A = 1
const B = 2

/** Answers by the voices that are asked about; what is missing here was never answered. */
async function choose(timbreIds: number[], answers: Record<string, boolean>, isReplaced = false) {
  const said: string[] = []
  const left = await settle(timbreIds, {
    serves: (ids) => {
      said.push(ids.join('+'))
      // A combination without an entry gives undefined, which `settle` takes as not checked,
      // unlike false, which is a refusal.
      return Promise.resolve(answers[ids.join('+')])
    },
    isReplaced: () => {
      said.push('replaced?')
      return Promise.resolve(isReplaced)
    },
    tellRefusal: () => said.push('refused'),
  })
  return { left, said: said.join(' ') }
}

// The columns after the title are the voices, the answers, whether the new voice replaces the old,
// what is left, and the log. With [1, 2] both served and a replacement, the log reads "1+2
// replaced? 2": the pair is checked, the question is asked, then 2 is checked alone.
it.each([
  ['a voice that serves', [A], { 1: true }, false, [A], '1'],
  ['a voice that does not', [A], { 1: false }, false, [], '1 refused'],
  ['no voice any more', [], {}, false, [], ''],
  ['a second one in place of the first', [A, B], { '1+2': true, 2: true }, true, [B], '1+2 replaced? 2'],
  ['a second one that fails alone', [A, B], { '1+2': true, 2: false }, true, [], '1+2 replaced? 2 refused'],
  ['the first one after all', [A, B], { '1+2': true, 1: true }, false, [A], '1+2 replaced? 1'],
  ['a second one that does not fit', [A, B], { '1+2': false, 1: true }, false, [A], '1+2 refused 1'],
  ['a choice that nobody checked', [A, B], {}, false, undefined, '1+2'],
])('leaves a task with %s', async (_, timbreIds, answers, isReplaced, left, said) => {
  expect(await choose(timbreIds, answers, isReplaced)).toEqual({ left, said })
})
