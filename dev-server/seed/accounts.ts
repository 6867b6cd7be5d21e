import type { AccountPrivacyOptions } from '../../src/types/privacy'
import type {
  AccountCredentials,
  CloudFeeConfig,
  GoodsCategory,
  ShortVideoAccount,
} from '../../src/types/thirdAccount'

/** What the server keeps of an account; a master's followers name it by `masterId`. */
export interface DevAccount extends ShortVideoAccount {
  signIn?: AccountCredentials
}

export const SITES = {
  US: { zh: '美国', en: 'United States' },
  UK: { zh: '英国', en: 'United Kingdom' },
  MY: { zh: '马来西亚', en: 'Malaysia' },
  TH: { zh: '泰国', en: 'Thailand' },
}

const signIn = (name: string): AccountCredentials => ({
  username: name,
  password: `${name}-Pass1`,
  emailAddress: `${name}@mail.example`,
  emailPwd: `${name}-Mail1`,
})

const own = { accountType: 1, accountStatus: 1, videoAuth: 1, videoFlag: 1, saleAuth: 1 } as const
const provided = { accountType: 2, accountStatus: 4, videoAuth: 1, saleAuth: 1 } as const

/** The accounts of the demo members, one in every state. `avatar` is the name of a picture in media/avatars. */
export const demoAccounts = (): DevAccount[] => [
  {
    ...own,
    id: 601,
    platform: 'tiktok',
    nickName: 'cosy.corner',
    displayName: '主力号',
    avatar: 'ada',
    shopName: 'Cosy Corner',
    isMaster: '1',
    siteCode: 'US',
    lastLanguage: 153,
    saleGoodsAuth: 1,
    saleOwnAuth: 1,
    saleFlag: 1,
    validateStatus: 1,
    categoryInfo: '家居 / 灯具',
    cloudPhoneExpireStatus: 1,
    cloudPhoneExpireTime: '2027-08-31',
    authTime: '2026-11-02 10:15:00',
    summary: 'Small lights for big evenings. New things every Friday.',
    signIn: signIn('cosycorner'),
  },
  {
    ...own,
    id: 602,
    platform: 'tiktok',
    nickName: 'cosy.corner.deals',
    avatar: 'momo',
    isMaster: '0',
    masterId: 601,
    siteCode: 'US',
    lastLanguage: 153,
    saleGoodsAuth: 1,
    saleOwnAuth: 2,
    validateStatus: 3,
    saleType: 2,
    cloudPhoneExpireStatus: 2,
    cloudPhoneExpireTime: '2027-01-06',
    authTime: '2026-11-12 09:00:00',
    signIn: signIn('cosydeals'),
  },
  {
    ...provided,
    id: 603,
    platform: 'tiktok',
    nickName: 'gadget_jar',
    avatar: 'leo',
    isMaster: '1',
    siteCode: 'UK',
    lastLanguage: 153,
    saleGoodsAuth: 2,
    saleOwnAuth: 2,
    signIn: signIn('gadgetjar'),
  },
  {
    ...provided,
    id: 604,
    platform: 'tiktok',
    nickName: 'official.home.and.garden.of.the.north',
    isMaster: '1',
    accountTypeClass: '1',
    siteCode: 'US',
    lastLanguage: 153,
    signIn: signIn('homegarden'),
  },
  {
    ...own,
    id: 605,
    platform: 'tiktok',
    accountStatus: 2,
    nickName: 'night.market',
    avatar: 'emma',
    isMaster: '3',
    cloudPhoneExpireStatus: 3,
    cloudPhoneExpireTime: '2026-12-28',
    saleGoodsAuth: 2,
    saleOwnAuth: 2,
    validateStatus: 2,
    signIn: signIn('nightmarket'),
  },
  {
    ...own,
    id: 606,
    platform: 'youtube',
    nickName: 'Cosy Corner TV',
    avatar: 'ada',
    isMaster: '1',
    siteCode: 'US',
    lastLanguage: 153,
    saleGoodsAuth: 2,
    saleOwnAuth: 1,
    validateStatus: 0,
    cloudPhoneExpireStatus: 3,
    cloudPhoneExpireTime: '2026-12-20',
    signIn: signIn('cosytv'),
  },
  {
    ...provided,
    id: 607,
    platform: 'instagram',
    accountStatus: 5,
    nickName: 'glow.daily',
    isMaster: '1',
    siteCode: 'TH',
    signIn: signIn('glowdaily'),
  },
  {
    ...own,
    id: 608,
    platform: 'instagram',
    nickName: 'cosy.corner.home',
    avatar: 'ada',
    isMaster: '1',
    siteCode: 'UK',
    lastLanguage: 157,
    saleGoodsAuth: 2,
    saleOwnAuth: 1,
    signIn: signIn('cosyhome'),
  },
]

/** For tests of long lists: masters with two followers each, on three platforms and in three languages. */
export const manyAccounts = (count: number): DevAccount[] =>
  Array.from({ length: count }, (_, index): DevAccount => {
    const master = index - (index % 3)
    return {
      ...own,
      id: 7000 + index,
      platform: ['tiktok', 'youtube', 'instagram'][(master / 3) % 3]!,
      nickName: `${['cosy', 'glow', 'gadget'][index % 3]}.corner.${index + 1}`,
      avatar: ['ada', 'leo', 'emma'][index % 3],
      isMaster: index === master ? '1' : '0',
      masterId: index === master ? undefined : 7000 + master,
      siteCode: 'US',
      lastLanguage: [153, 154, 157][index % 3],
      saleGoodsAuth: 1,
      saleOwnAuth: 1,
    }
  })

export const RENEWAL: Required<CloudFeeConfig> = {
  cloudPhoneRenewOnePrice: 45,
  cloudPhoneRenewOneBalancePrice: 4500,
  cloudPhoneRenewThreePrice: 120,
  cloudPhoneRenewThreeBalancePrice: 12000,
  cloudPhoneRenewYearPrice: 399,
  cloudPhoneRenewYearBalancePrice: 39900,
  cloudPhoneRenewBuyOnePrice: 65,
  cloudPhoneRenewBuyOneBalancePrice: 6500,
  cloudPhoneRenewBuyThreePrice: 180,
  cloudPhoneRenewBuyThreeBalancePrice: 18000,
  cloudPhoneRenewBuyYearPrice: 599,
  cloudPhoneRenewBuyYearBalancePrice: 59900,
  cloudPhoneFeeType: 0,
  accountFeeList: ['tiktok', 'youtube', 'instagram'].map((platform) => ({
    platform,
    accountServiceOnePrice: 99,
    accountServiceTwoPrice: 199,
    accountServiceVipPrice: platform === 'tiktok' ? 299 : undefined,
    linkShopPrice: platform === 'tiktok' ? 399 : undefined,
  })),
}

const node = (id: number, nameZh: string, nameEn: string, childs?: GoodsCategory[]): GoodsCategory => ({
  id,
  nameZh,
  nameEn,
  name: nameZh,
  childs,
})

export const CATEGORIES: GoodsCategory[] = [
  node(1, '家居生活', 'Home', [
    node(11, '灯具', 'Lights', [node(111, '夜灯', 'Night lights'), node(112, '台灯', 'Desk lamps')]),
    node(12, '香氛', 'Scents', [node(121, '蜡烛', 'Candles'), node(122, '扩香', 'Diffusers')]),
  ]),
  node(2, '美妆个护', 'Beauty', [node(21, '彩妆', 'Make-up', [node(211, '口红', 'Lipsticks')])]),
  node(3, '数码', 'Electronics', [node(31, '音频', 'Audio', [node(311, '耳机', 'Headphones')])]),
]

const LEVELS = {
  PUBLIC_TO_EVERYONE: { zh: '所有人', en: 'Everyone' },
  MUTUAL_FOLLOW_FRIENDS: { zh: '互关好友', en: 'Friends' },
  SELF_ONLY: { zh: '仅自己', en: 'Only me' },
}
const CHANNELS = {
  'UC-cosy-corner': { zh: 'Cosy Corner 主频道', en: 'Cosy Corner' },
  'UC-cosy-shorts': { zh: 'Cosy Corner 短视频', en: 'Cosy Corner Shorts' },
}

/** What an account offers for a publication, with names in two languages. */
export const privacyOf = ({ platform }: DevAccount) => ({
  levels: Object.entries(platform === 'youtube' ? CHANNELS : LEVELS),
  defaults: (platform === 'tiktok'
    ? { allowComment: 1, allowHepai: 1, allowShare: 0 }
    : {}) satisfies AccountPrivacyOptions,
})
