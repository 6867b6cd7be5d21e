import { expect, it } from 'vitest'
import { asPublishAccount, newSettings } from '@/components/publishing/settings'
import { requestOf } from './request'

const account = {
  ...asPublishAccount({ id: 601, platform: 'youtube', nickName: 'me' }),
  shortVideoDesc: 'A lamp',
  shortVideoTitle: 'Lamp',
  shortVideoDescTranslate: '灯',
  channelId: 'UC1',
}
const time = '2025-03-07 09:05:00'
const settings = { ...newSettings(), accounts: [account], publishTime: time }
const query = { vId: '300', platforms: '601', pId: '5001' }
/** As it travels. */
const sent = (...request: Parameters<typeof requestOf>) =>
  JSON.parse(JSON.stringify(requestOf(...request))) as Record<string, unknown>

it('sends of an account what its platform takes, and no time for a video that goes out at once', () => {
  expect(sent(query, settings, false)).toEqual({
    id: '300',
    videoId: '300',
    platformsAccount: '601',
    publishType: 1,
    productId: '5001',
    taskType: 1,
    publishTarget: 1,
    configType: 2,
    shortVideoDesc: '',
    autoSettings: false,
    accountSettingList: [
      {
        accountId: 601,
        platform: 'youtube',
        shortVideoDesc: 'A lamp',
        shortVideoTitle: 'Lamp',
        channelId: 'UC1',
        forChild: 0,
      },
    ],
  })
})

it('sends the time for a message box and for later, and no product with a video that sells nothing', () => {
  const traffic = { ...query, pId: '' }
  expect(sent(traffic, { ...settings, publishTarget: 2 }, true)).toMatchObject({
    publishTime: time,
    taskType: 1,
  })
  const later = sent(traffic, { ...settings, taskType: 2, coverPicConfig: 2, coverPic: 'own.png' }, true)
  expect(later).toMatchObject({ publishTime: time, publishType: 2, coverPicConfig: 2, coverPic: 'own.png' })
  expect(later).not.toHaveProperty('productId')
})
