import { expect, it } from 'vitest'
import { missingOf, spokenBy } from './driving'

const speaks = { id: 1, startDriverPerson: 1 }
const moves = { id: 1, startDriverAction: 1 }
const recording = { timbreMaking: 0, timbreMakingSource: 'a.wav', timbreName: 'Me' } as const
const voice = { timbreId: 5, timbreType: 2 }
const lines = { languageId: 9, realTextContent: '一盏灯' }

it.each([
  [{ id: 1 }, '请选择AI说话或AI动作'],
  [speaks, '请选择音色'],
  [moves, '请上传AI动作视频'],
  [{ ...moves, baseVideoUrl: 'a.mp4' }, '若要开启AI动作，只能上传图片'],
  [{ ...speaks, ...moves, ...voice, actionSource: 'a.mp4' }, 'AI说话和AI动作二选一'],
  [{ ...speaks, ...voice }, undefined],
  [{ ...speaks, ...recording }, undefined],
  [{ ...moves, actionSource: 'a.mp4', baseVideoUrl: 'a.jpg' }, undefined],
])('for %j it asks: %s', (task, text) => {
  expect(missingOf(task)).toBe(text)
})

it.each([
  [voice, { ...voice, timbreMaking: 1, languageId: 153 }],
  [
    { ...voice, languageId: 9 },
    { ...voice, timbreMaking: 1, languageId: 153 },
  ],
  [
    { ...voice, ...lines },
    { ...voice, timbreMaking: 1, languageId: 9 },
  ],
  [{ ...voice, ...recording }, recording],
])('%j is saved as %j', (task, fields) => {
  expect(spokenBy({ ...speaks, ...task })).toEqual({ id: 1, ...fields })
})
