import { addTexts } from '.'

export const invite = {
  rule: { zh: '规则', en: 'Rule' },
  referralLink: { zh: '专属推荐码', en: 'Invitation code' },
  referralCodeTips: {
    zh: '「 完成邀请任务成为特邀达人即可获取推荐码」',
    en: '「 Complete the invitation task and become a special invited expert to receive the referral code」',
  },
  actTitle: { zh: '活动规则', en: 'Activity Rules' },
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

addTexts({ invite })
