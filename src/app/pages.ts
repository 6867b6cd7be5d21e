/**
 * Declares the app's routes and what holds for each, in one table from which the rest is derived.
 * A row comes from one of two builders, which join a path, a title and optional settings into a
 * `PageConfig`. The literal paths of the rows make up the type `Route`, so a new row is enough for
 * its path to be accepted wherever a `Route` is asked for, as in the tab bar. When the module
 * loads, the same rows also yield the path where the app begins and a map for the lookup by route.
 */
interface PageMeta {
  /** The system's back leaves the app instead of closing the page. */
  isQuit?: true
  /** The app begins there. */
  isEntry?: true
  /**
   * Set together with `isQuit` and `tabBarIndex` by `tab()`, so that the three cannot drift apart
   * in a row.
   */
  isTabBar?: true
  /** Its place among the tabs. */
  tabBarIndex?: number
  /**
   * Like the other flags it can only be `true` or missing: a page without it has no such key, and
   * `false` does not compile.
   */
  enablePullDownRefresh?: true
  /**
   * The one value it can take; a page that leaves it out says nothing about bouncing.
   */
  bounce?: 'none'
  /** Its camera or live picture takes the phone's own views, where the shell has them. */
  isNative?: true
  /**
   * Only the app opens the page: it holds what a member is about to confirm, or acts when it opens, and anybody can
   * write an address. Its own address shows nothing of what it holds. With "query" links open it too, but tell it nothing.
   */
  isInternal?: true | 'query'
  /** With the style "custom" the page draws its own bar. A title "%key%" stands for a text of `locales`. */
  navigationBar: { titleText?: string; style?: 'custom' }
}

/**
 * Without an argument the path is one of the known routes. The builders pass the literal path
 * instead, because `Route` is itself computed from what they return and cannot be used to describe
 * it.
 */
export interface PageConfig<Path extends string = Route> {
  /**
   * Written as in the table, "pages/home/index" for example, with no slash before it and no query
   * behind it.
   */
  path: Path
  meta: PageMeta
}

/**
 * What a row may add to its path and title. The bar is left out because the builders write it
 * themselves: a row that names `navigationBar` among its settings does not compile.
 */
type Settings = Omit<PageMeta, 'navigationBar'>

/**
 * Builds a page without the style "custom". The path keeps its literal type on the way through, so
 * `titleBar('pages/message/index', …)` returns a `PageConfig<'pages/message/index'>`; widened to
 * `string`, it would make `Route` accept any text. The title is required here, unlike in `ownBar`.
 */
function titleBar<const Path extends string>(
  path: Path,
  titleText: string,
  settings?: Settings,
): PageConfig<Path> {
  // The spread copies the settings, so pages that share a constant such as `pullDown` still have a
  // `meta` object of their own. Missing settings add nothing, as spreading `undefined` is allowed.
  // The bar comes last and would win over one among the settings.
  return { path, meta: { ...settings, navigationBar: { titleText } } }
}

/**
 * Builds a page that draws its own bar. A title may still be given; the two `setCamera` pages give
 * none, so whoever reads `titleText` has to allow for `undefined`.
 */
function ownBar<const Path extends string>(
  path: Path,
  titleText?: string,
  settings?: Settings,
): PageConfig<Path> {
  // The style stands beside the title instead of replacing it: `ownBar('pages/live/index', '直播')`
  // gives the bar `{ titleText: '直播', style: 'custom' }`.
  return { path, meta: { ...settings, navigationBar: { titleText, style: 'custom' } } }
}

/**
 * Counts from 0: `tab(2)` gives `{ isQuit: true, isTabBar: true, tabBarIndex: 2 }`, which makes
 * the community page the third tab. The numbers 0 to 4 are each used once and agree with the order
 * of `tabBar` in tabBar.ts; whoever moves a tab has to change both places.
 */
const tab = (tabBarIndex: number): Settings => ({ isQuit: true, isTabBar: true, tabBarIndex })
/**
 * The annotation is needed here and on the constants below: without it TypeScript would widen
 * `true` to `boolean`, which the flags of `PageMeta` do not take. A row with nothing else to set
 * passes the constant as it is, others spread it among their settings.
 */
const pullDown: Settings = { enablePullDownRefresh: true }
/**
 * Used by the three pages titled 录制音频; here the annotation keeps 'none' from widening to `string`.
 */
const noBounce: Settings = { bounce: 'none' }
/**
 * The strict form, for pages that links must not open. Rows that links may open write `{
 * isInternal: 'query' }` themselves. Both values are truthy, so code that treats them differently
 * has to compare with 'query' or `true`, not just test whether the flag is set.
 */
const internal: Settings = { isInternal: true }

/**
 * Deliberately without a type annotation: declared as `PageConfig[]`, it would lose the literal
 * paths and make `Route` refer to itself. Each path must occur once, since the lookup map keeps
 * only the last of two equal ones. A title key does not follow from the path and has to be copied
 * exactly: 'pages/common/publishSelectGoods/index', for example, takes '%pages.product.index%',
 * and the two pages `authMsg` and `authEmail` share one key.
 */
const table = [
  ownBar('pages/home/index', '首页', { ...tab(0), isEntry: true, ...pullDown }),
  ownBar('pages/home/HotCommodityList/index', '%pages.home.HotCommodityList%', pullDown),
  ownBar('pages/home/ExplosiveVideoList/index', '%pages.home.ExplosiveVideoList%', { isInternal: 'query' }),
  ownBar('pages/home/ExplosiveVideoList/show', '%pages.home.ExplosiveVideoList%'),
  ownBar('pages/home/HighGoodsList/index', '%pages.home.HighGoodsList%', pullDown),
  titleBar('pages/home/AccountRehearse/index', '待演练发布账号'),
  ownBar('pages/home/videoDrill/index', '视频演练'),
  ownBar('pages/home/videoDrill/CloudPhone', '登录TK'),
  ownBar('pages/home/videoDrill/show', '视频演练'),
  ownBar('pages/home/ActiveAccount/index', '账号活跃'),
  ownBar('pages/home/ActiveAccount/show', '账号活跃'),

  titleBar('pages/message/index', '%pages.message%'),

  ownBar('pages/common/login/index', '登录', internal),
  titleBar('pages/common/login/msg', '%pages.common.login.msg%', internal),
  titleBar('pages/common/login/email', '%pages.common.login.email%', internal),
  titleBar('pages/common/login/authMsg', '%pages.common.login.text%', internal),
  titleBar('pages/common/login/authEmail', '%pages.common.login.text%', internal),
  titleBar('pages/common/reg/index', '%pages.common.reg%'),
  titleBar('pages/common/reg/other', '%pages.common.reg%', internal),
  titleBar('pages/common/forgot/index', '%pages.common.forgot%', internal),
  titleBar('pages/common/forgot/email', '%pages.common.forgot.email%', internal),
  titleBar('pages/common/auth/index', '%pages.common.auth%'),
  titleBar('pages/common/auth/check', '%pages.common.auth.check%'),
  titleBar('pages/common/agreement/index', '%pages.common.agreement%'),
  titleBar('pages/common/policy/index', '%pages.common.policy%'),
  titleBar('pages/common/vip-agreement/index', '%pages.common.vip.greement%'),
  titleBar('pages/common/auto-agreement/index', '%pages.common.auto.greement%'),
  titleBar('pages/common/unsubscribe/index', '%pages.common.unsubscribe%'),
  titleBar('pages/common/language/index', '%pages.common.language%'),
  titleBar('pages/common/questons/index', '%pages.common.questons%'),
  ownBar('pages/common/face/index', '录制授权视频'),
  ownBar('pages/common/package/index', '会员套餐'),
  titleBar('pages/common/pay/index', '%pages.common.pay%', internal),
  titleBar('pages/common/gift/index', '%pages.common.gift%'),
  titleBar('pages/common/publishSelectGoods/index', '%pages.product.index%'),

  ownBar('pages/video/index', '视频制作', pullDown),
  ownBar('pages/video/edit/index', '录制'),
  ownBar('pages/video/people/index', '形象'),
  ownBar('pages/video/people/add', '录制自定义形象视频'),
  ownBar('pages/video/text/index', '配置文案'),
  ownBar('pages/video/text/indexProfessional', '配置文案'),
  ownBar('pages/video/text/set/index', '文案设置'),
  ownBar('pages/video/text/ai/index', 'AI生成文案'),
  titleBar('pages/video/AiDriven/index', 'AI驱动人物'),
  ownBar('pages/video/timbre/index', '选择音色'),
  ownBar('pages/video/timbre/add', '录制音频', noBounce),
  ownBar('pages/video/language/index', '选择语言'),
  ownBar('pages/video/material/index', '添加素材'),
  ownBar('pages/video/material/show', '添加素材'),
  ownBar('pages/video/music/index', '选择背景音乐'),
  ownBar('pages/video/bg/index', '选择背景'),
  ownBar('pages/video/bg/show', '选择背景'),
  ownBar('pages/video/all/index', '装修视频'),
  ownBar('pages/video/all/show', '装修视频'),
  ownBar('pages/video/pay/index', '结算', internal),
  ownBar('pages/video/guide', '视频制作', tab(1)),

  ownBar('pages/video/generation/index', '视频生成'),
  ownBar('pages/video/videoStitching/index', '视频拼接'),
  titleBar('pages/video/textToImage/index', '文生图'),
  titleBar('pages/video/imageToImage/index', '图生图'),
  ownBar('pages/video/textToImage/imageGeneration/index', '图生视频'),
  titleBar('pages/video/wenshengVideo/index', '文生视频'),
  ownBar('pages/video/wenshengVideo/videoGeneration/index', '视频生成'),
  ownBar('pages/video/tuShengVideo/index', '图生视频'),
  titleBar('pages/video/imagesTextVideo/index', '图文生音视频'),
  ownBar('pages/video/imagesTextVideo/videoGeneration', '图文生音视频'),
  titleBar('pages/video/videoElementReplacement/index', '视频元素替换'),
  ownBar('pages/video/videoElementReplacement/videoGeneration', '视频元素替换'),
  ownBar('pages/video/tuShengVideo/referenceDiagram/index', '视频生成'),
  ownBar('pages/video/tuShengVideo/firstAndLastFrames/index', '视频生成'),
  ownBar('pages/video/aigcDetail/index', '制作详情'),
  ownBar('pages/video/aigcDetail/imageDetail', '图生图'),
  ownBar('pages/video/aigcDetail/AiDrivenDetail', '制作详情'),
  ownBar('pages/video/aigcDetail/videoStitchingDetail', '视频生成详情'),
  ownBar('pages/video/generation/detail', '视频生成详情'),
  ownBar('pages/video/generation/text', '编辑台词文案'),
  ownBar('pages/video/generation/timbre', '选择音色'),

  titleBar('pages/video/matrix/information/index', '矩阵发布信息'),
  titleBar('pages/video/matrixList/index', '%pages.video.matrixList%'),
  ownBar('pages/video/matrix/accounts/index', ''),
  ownBar('pages/video/matrix/setCamera/index'),
  titleBar('pages/video/matrix/setText/index', '%pages.video.setText%'),
  titleBar('pages/video/matrix/setTimbre/index', '%pages.video.setTimbre%'),
  titleBar('pages/video/matrix/lists/index', '%pages.video.matrixLists%', internal),
  titleBar('pages/video/matrix/setPost/index', '%pages.video.setPost%', internal),
  titleBar('pages/video/matrix/setVideoDesc/index', '%pages.video.setVideoDesc%', internal),
  titleBar('pages/video/matrix/setPostTime/index', '%pages.video.setPostTime%'),
  ownBar('pages/video/matrix/history/index', ''),
  ownBar('pages/video/matrix/setTakeGoods/index', '%pages.video.setPost%'),
  titleBar('pages/video/matrix/detail/index', '%pages.video.matrixDetail%'),
  titleBar('pages/video/matrix/detail/video', '%pages.video.matrixVideoDetail%'),
  titleBar('pages/video/matrixVideo/index', '已生成矩阵视频列表'),
  titleBar('pages/video/matrix/topic/index', '%pages.video.topic%'),

  ownBar('pages/video/learningMatrix/setTakeGoods/index', '%pages.video.setPost%'),
  ownBar('pages/video/learningMatrix/accounts/index', ''),
  titleBar('pages/video/learningMatrix/publishSelectGoods/index', '%pages.product.index%'),
  ownBar('pages/video/learningMatrix/setCamera/index'),
  titleBar('pages/video/learningMatrix/setTimbre/index', '%pages.video.setTimbre%'),
  ownBar('pages/video/learningMatrix/setTimbre/add', '录制音频', noBounce),
  ownBar('pages/video/learningMatrix/setTimbre/addTimbre', '录制音频', noBounce),
  titleBar('pages/video/learningMatrix/lists/index', '%pages.video.matrixLists%', internal),
  titleBar('pages/video/learningMatrix/chooseImage/index', '选择形象'),
  ownBar('pages/video/learningMatrix/chooseImage/add', '自定义音色'),
  titleBar('pages/video/learningMatrix/chooseImage/music', '选择背景音乐'),
  ownBar('pages/video/learningMatrix/material/index', '添加素材'),
  ownBar('pages/video/learningMatrix/material/show', '添加素材'),
  titleBar('pages/video/learningMatrix/setVideoDesc/index', '%pages.video.setVideoDesc%', internal),
  titleBar('pages/video/learningMatrix/setPost/index', '%pages.video.setPostTime%'),
  titleBar('pages/video/learningMatrix/setPostTime/index', '%pages.video.setPostTime%'),
  titleBar('pages/video/learningMatrix/matrixList/index', '%pages.video.matrixList%'),
  ownBar('pages/video/learningMatrix/detail/index', '制作详情'),
  ownBar('pages/video/redrawingVideo/setRddrawingVideo/index', '视频重绘'),
  titleBar('pages/video/learningMatrix/detail/video', '%pages.video.matrixVideoDetail%'),

  ownBar('pages/send/index', '发布管理', { ...tab(3), ...pullDown }),
  titleBar('pages/send/releaseInformation/index', '矩阵发布信息'),
  ownBar('pages/send/list/index', '发布列表', pullDown),
  titleBar('pages/send/hotTopic/index', '选择话题', { ...pullDown, ...internal }),
  titleBar('pages/send/list/detail/index', '%pages.send.list.detail%'),
  titleBar('pages/send/effect/index', '%pages.send.effect%'),
  titleBar('pages/send/post/index', '%pages.send.post%', internal),
  ownBar('pages/send/post/take-goods', '', internal),

  ownBar('pages/product/index', '%pages.product.index%'),
  titleBar('pages/product/successSelect/index', '%pages.product.successSelect%'),
  titleBar('pages/product/sampleOrder/index', '样品管理'),
  titleBar('pages/product/settleAccount/index', '结算', internal),
  titleBar('pages/product/editAddress/index', '编辑收货地址'),
  ownBar('pages/product/detail/index', '%pages.product.detail%'),
  titleBar('pages/product/talentShow/index', '达人秀', pullDown),
  titleBar('pages/product/talentShow/videoPlay', '播放视频', internal),
  ownBar('pages/product/talentShow/videoH5', '播放视频'),

  ownBar('pages/order/index', '我的带货订单', pullDown),
  titleBar('pages/order/afterSales/index', '%pages.order.afterSales%', pullDown),
  titleBar('pages/order/detail/index', '%pages.order.detail%'),
  titleBar('pages/order/logistics/index', '%pages.order.logistics%', internal),

  ownBar('pages/my/index', '我的', tab(4)),
  titleBar('pages/my/profile/index', '%pages.my.profile%'),
  ownBar('pages/my/profile/editNickName', '修改昵称', internal),
  titleBar('pages/my/profile/chagePhone', '%pages.my.profile.chagePhone%', internal),
  titleBar('pages/my/profile/chageEmail', '%pages.my.profile.chageEmail%', internal),
  ownBar('pages/my/invite/index', '邀请赚赏金'),
  titleBar('pages/my/cache/index', '%pages.my.cache%'),
  titleBar('pages/my/payRecord/index', '%pages.my.payRecord%', pullDown),
  ownBar('pages/my/wallet/index', ''),
  titleBar('pages/my/wallet/bank/index', '%pages.my.wallet.bank%', { isInternal: 'query' }),
  titleBar('pages/my/wallet/bank/new', '%pages.my.wallet.bank%', internal),
  titleBar('pages/my/applyWithdrawal/index', '%pages.my.applyWithdrawal%', internal),
  ownBar('pages/my/third/index', '%pages.my.third%'),
  ownBar('pages/my/third/detail/index', '%pages.my.third.detail%'),
  titleBar('pages/my/charge/index', '%pages.my.charge%'),
  titleBar('pages/my/third/auth/tiktok/index', '%pages.my.third.auth%', internal),
  ownBar('pages/my/third/auth/tiktok/editNickName', '修改昵称'),
  ownBar('pages/my/third/auth/tiktok/displayName', '修改备注'),
  ownBar('pages/my/third/auth/Youtube/editNickName', '修改昵称', internal),
  ownBar('pages/my/third/auth/Youtube/displayName', '修改备注', internal),
  ownBar('pages/my/third/auth/tiktok/summary', '修改简介'),
  titleBar('pages/my/third/detail/tiktok/setProfile', '%pages.my.third.detail.setProfile%'),
  titleBar('pages/my/third/detail/tiktok/auth', '%pages.my.third.auth%', internal),
  titleBar('pages/my/third/detail/tiktok/saleAuth', '%pages.my.third.saleAuth%'),
  ownBar('pages/my/third/apply/tiktok/index', ''),
  ownBar('pages/my/third/apply/Youtube/index', ''),
  ownBar('pages/my/third/activation/index', '', internal),
  ownBar('pages/my/materialLibrary/index', '素材库', pullDown),
  ownBar('pages/my/aiMarketing/index', ''),
  ownBar('pages/my/aiMarketing/add/video', '', { isInternal: 'query' }),
  titleBar('pages/my/aiMarketing/detail', '%pages.my.aiMarketing.detail%'),
  ownBar('pages/my/aiMarketing/add/target', '', internal),
  ownBar('pages/my/aiMarketing/add/package', '', internal),
  ownBar('pages/my/aiMarketing/add/setText', '', internal),
  titleBar('pages/my/third/auth/Youtube/index', '%pages.my.third.youtubeAuth%', { isInternal: 'query' }),

  titleBar('pages/H5/InviteIn/index', '%pages.H5.InviteIn%'),
  titleBar('pages/H5/InviteInSuccess/index', '%pages.H5.InviteInSuccess%'),
  titleBar('pages/H5/DownloadNow/index', '%pages.H5.DownloadNow%'),
  titleBar('pages/H5/authSuccess/index', ''),

  ownBar('pages/community/index', '广场', { ...tab(2), ...pullDown }),
  ownBar('pages/community/detail/index', '活动详情'),
  titleBar('pages/community/billboard/index', '%pages.community.billboard%'),
  titleBar('pages/community/award/index', '%pages.community.award%', pullDown),
  titleBar('pages/community/award/accept-award', '%pages.community.award.acceptAward%', internal),
  ownBar('pages/community/works/index', '作品列表', pullDown),

  ownBar('pages/live/index', '直播'),
  ownBar('pages/live/add', '直播-添加摇控器', internal),
  ownBar('pages/live/play', '直播', { isNative: true, ...internal }),

  ownBar('pages/control/index', '直播-摇控器'),
  ownBar('pages/control/find', '扫描直播设备'),
  ownBar('pages/control/components/tips', '装修直播间', { isNative: true, ...internal }),
  ownBar('pages/control/channel', '遥控通道清单', internal),
  ownBar('pages/control/scan-pc', '扫码登录PC端'),
  ownBar('pages/control/association-pc', '扫码PC端组网', internal),
  ownBar('pages/control/association-find', '扫描直播设备'),
  ownBar('pages/control/show', '装修直播间', internal),
  ownBar('pages/control/snap', '背景拍摄', { isNative: true, ...internal }),
  ownBar('pages/control/v2/scan', '扫码PC端组网'),
  ownBar('pages/control/v2/find', '扫描直播设备'),
  ownBar('pages/control/v2/session', '直播场次'),
  ownBar('pages/control/v2/session-edit', '编辑场次'),
]

/**
 * The union of all paths in the table. Removing or renaming a row therefore turns each place that
 * still names the old path as a `Route` into a compile error, while plain strings go unnoticed.
 */
export type Route = (typeof table)[number]['path']

/**
 * The same array as `table`, not a copy, seen through a simpler type: every element has the path
 * type `Route` and the full `PageMeta`, so optional settings can be read from any page. `readonly`
 * guards it at compile time only.
 */
export const pages: readonly PageConfig[] = table

/**
 * Gives 'pages/home/index', the one row with `isEntry`. If no row had the flag, the `!` would hide
 * that from the compiler and reading `path` would throw while the module loads; with two such rows
 * the first in the table would win.
 */
export const entryPagePath: Route = pages.find(({ meta }) => meta.isEntry)!.path

/**
 * Filled once, when the module loads. The key is a plain `string` rather than `Route`, so
 * `findPage` can be asked about text from outside and answer `undefined`: 'pages/my/index' is
 * found, 'pages/my/index?a=1' is not.
 */
const byPath = new Map<string, PageConfig>(pages.map((page) => [page.path, page]))

/** Finds a page by its exact route, written without a leading slash. */
export const findPage = (route: string): PageConfig | undefined => byPath.get(route)
