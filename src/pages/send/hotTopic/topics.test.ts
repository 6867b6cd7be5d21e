import { expect, it } from 'vitest'
import { returnOf, withoutTopic } from './topics'

it.each([
  ['Summer sale#beach#sun', 'beach', 'Summer sale#sun'],
  ['#salesday#sale', 'sale', '#salesday'],
  ['#sale today', 'sale', ' today'],
  ['#salesday', 'sale', '#salesday'],
])('%s without %s', (text, topic, rest) => {
  expect(withoutTopic(text, topic)).toBe(rest)
})

it('hands each page what it had given', () => {
  const given = {
    vId: '1',
    local: 'true',
    dur: '5',
    pId: '7',
    shortVideoDesc: 'a',
    shortVideoAccountIds: '3,4',
    currIndex: '1',
    cutId: '9',
    textindex: '2',
  }
  const ofAccount = {
    local: 'true',
    dur: '5',
    pId: '7',
    shortVideoDesc: 'a',
    platforms: '3,4',
    currIndex: '1',
  }
  const ofTask = { cutId: '9', topic: 'a&b #c', shortVideoAccountIds: '3,4' }
  const back = (type?: string) => returnOf({ ...given, ...(type && { type }) }, 'a&b #c')
  expect(back()).toEqual({
    route: 'pages/send/post/index',
    query: { vId: '1', topic: 'a&b #c', ...ofAccount },
  })
  expect(back('2')).toEqual({ route: 'pages/video/matrix/setVideoDesc/index', query: ofTask })
  expect(back('3')?.query).toEqual({ ...ofTask, textindex: '2' })
  expect(back('4')).toEqual({
    route: 'pages/video/matrix/setPost/index',
    query: { cutId: '7', topic: 'a&b #c', ...ofAccount },
  })
  expect(back('5')).toBeUndefined()
})
