/** The keys under which the app keeps its values on the device. */
export const STORAGE = {
  userId: 'VRQWPEUId',
  userType: 'VRQWPEUType',
  loginFlag: 'VRQWPELFlag',
  phoneNumber: 'VRQWPEPNumber',
  token: 'VRQWPETK',
  verifyStatus: 'VRQWPEVStatus',
  VipInfo: 'VRQWPEVipInfo',
  platforms: 'VRQWPEPlatforms',
  post: 'VRQWPEPost',
  productPage: 'VRQWPEProductPage',
  lan: 'VRQWPELan',
  lanType: 'VRQWPELanType',
  memberSale: 'VRQWPEMemberSale',
  orderCoinTips: 'VRQWPEOrderCoinTips',
  thirdProfile: 'VRQWPEThirdProfile',
  liveFindDevice: 'VRQWPELiveFindDevice',
  liveBindDevice: 'VRQWPELiveBindDevice',
  snapAgreement: 'VRQWPESnapAgreement',
  keepLoginAgreement: 'VRQWPEKeepLoginAgreement',
  playStartAlert: 'VRQWPEPlayStartAlert',
  copyScene: 'VRQWPECopyScene',
  videoFrameAgreement: 'VRQWPEvideoFrameAgreement',
  isVrq: 'VRQWPEIsVrq',
} as const

/** Names of an account on their way from one page to another. */
export const HANDED_NAMES = ['nickName', 'displayName'] as const

/** The list with which the publish tab opens next. */
export const TAB_PARAMS = 'tabParams'

/** What a member was writing when the page or the app ended. */
export const UNSAVED = 'unsaved'

/** The machines of each live that was begun on this phone and may go on. */
export const LIVES = 'lives'

/** When a member has last signed out. */
export const SIGNED_OUT = 'signedOut'

/** What the server was asked to do once, and what became of it. */
export const ATTEMPTS = 'attempts'

/** What Apple was asked to charge, until the server has taken the receipt. */
export const APPLE_PURCHASES = 'applePurchases'

/**
 * Receipts of what Apple charged while the app was closed, by the token of the purchase. The iPhone's shell writes them, also
 * before the app itself has kept anything.
 */
export const APPLE_RECEIPTS = 'appleReceipts'

/** The pages that were open when the phone app was last left. */
export const LEFT_PAGES = 'leftPages'

/**
 * Drafts and the like: on the website they belong to the browser tab they are made in, and no other finds or removes
 * them.
 */
export const OF_TAB: readonly string[] = [
  STORAGE.post,
  STORAGE.thirdProfile,
  ...HANDED_NAMES,
  TAB_PARAMS,
  UNSAVED,
]
