/*
 * Registers the wording for inviting others: the referral code, the rules of the rewards, the
 * share menu and the page that greets an invited friend. Both language versions are split into the
 * invite tables on import.
 */
import { addTexts } from '.'

/**
 * The actRule keys form one document in number order: 1 is its title, 2, 5 and 8 head the three
 * sections, and 12 closes it. The section numerals are part of the texts, so moving a section
 * means renumbering by hand. actRule7 works out the share from actRule6: 100 yuan at 10% gives 10
 * yuan, so price, rate and result have to change together, in both languages.
 */
export const invite = {
  rule: { zh: '规则', en: 'Rule' },
  referralLink: { zh: '专属推荐码', en: 'Invitation code' },
  referralCodeTips: {
    zh: '「 完成邀请任务成为特邀达人即可获取推荐码」',
    en: '「 Complete the invitation task and become a special invited expert to receive the referral code」',
  },
  actTitle: { zh: '活动规则', en: 'Activity Rules' },
  actRule1: { zh: '邀请奖励规则', en: 'Invitation reward rules' },
  actRule2: { zh: '一、邀请奖励', en: '一、Invitation rewards' },
  actRule3: {
    zh: '每有一位新会员通过您的邀请完成注册，您即可获得一笔固定金额的赏金。',
    en: 'You receive a fixed bounty for each new member who registers through your invitation.',
  },
  actRule4: {
    zh: '您邀请的会员再邀请新会员加入时，您和您邀请的会员都可获得赏金。',
    en: 'When somebody you invited brings in a new member in turn, both of you receive a bounty.',
  },
  actRule5: { zh: '二、销售奖励', en: '二、Sales rewards' },
  actRule6: {
    zh: '您邀请的会员每售出一笔订单，您都可按比例获得分成，以佣金形式发放给您。',
    en: 'You receive a share of every order that the members you invited sell, paid to you as commission.',
  },
  actRule7: {
    zh: '例如：商品售价为100元，分成比例为10%，您可获得10元佣金。',
    en: 'For example, a product sold for 100 yuan at a rate of 10% earns you 10 yuan.',
  },
  actRule8: { zh: '三、注意事项', en: '三、Please note' },
  actRule9: {
    zh: '赏金和佣金在满足条件后的一段时间内到账，您可以在会员中心查看和提现。',
    en: 'Bounties and commissions reach your account some time after their conditions are met. You can view and withdraw them in the member centre.',
  },
  actRule10: {
    zh: '平台对所有推广行为进行监测，如有虚假订单等作弊行为，将取消奖励，并可能封停账号。',
    en: 'All promotion is monitored. Fraud such as fake orders cancels the rewards, and the account may be closed.',
  },
  actRule11: {
    zh: '本规则可能调整，调整前会在平台上公告。',
    en: 'These rules may change. Changes are announced on the platform beforehand.',
  },
  actRule12: { zh: '祝您邀请顺利，收益满满！', en: 'We wish you many friends and good earnings!' },
  close: { zh: '关闭', en: 'Close' },
  shareTo: { zh: '分享至', en: 'Share to' },
  weChatFriends: { zh: '微信好友', en: 'WeChat Friends' },
  wechatMoments: { zh: '朋友圈', en: 'Wechat Moments' },
  copyLink: { zh: '复制链接', en: 'Copy Link' },
  shareTitle: { zh: 'Quvimora赚钱', en: 'Quvimora system' },
  yourFriend: { zh: '您的好友', en: 'Your friend' },
  together: { zh: '邀请您一起加入', en: 'inviting you to join together' },
  feeReg: {
    zh: '点击进入页面，免费注册即可加入。',
    en: 'Click to enter the page and register for free to join.',
  },
  joinCode: { zh: '验证码', en: 'Code' },
  joinReg: { zh: '立刻注册', en: 'Register Now' },
  downloadApp: { zh: '立刻下载APP', en: 'Download' },
  commission: { zh: '累计收益：', en: 'Total earnings: ' },
}

// This needs LANMSG_ZH and LANMSG_EN to exist already. They do because index.ts refers to this
// module by type alone; a runtime import there could run this call too early.
addTexts({ invite })
