/*
 * Registers the wording for membership packages: choosing and opening one, the terms, automatic
 * renewal and the member benefits. The texts land in the package namespace of both language
 * tables.
 */
import { addTexts } from '.'

/**
 * vipTitN and vipDescN belong together for 1 to 4, while vipTips1 to vipTips4 are unrelated
 * labels. The renewal notice joins confirmOpenTips5, a price, yuan and autoTips5, so 30 gives
 * "每月自动续费，到期按30元续费，可随时取消". There is no confirmOpenTips4, so counting through those keys would meet
 * a gap.
 */
export const packageTexts = {
  pageTitle: { zh: '会员套餐', en: 'Membership Package' },
  open: { zh: '立即开通', en: 'Open now' },
  read: { zh: '开通前请阅读', en: 'Please read before opening' },
  agreement: { zh: '《会员协议》', en: '《Membership Agreement》' },
  rule: { zh: '《自动续费规则》', en: '《Automatic renewal rules》' },
  cancelRenew: { zh: '取消自动续费', en: 'Cancel automatic renewal' },
  confirmOpen: { zh: '确认开通', en: 'Confirm open' },
  cancelRenewTips: { zh: '确定取消自动续费吗？', en: 'Are you sure to cancel automatic renewal?' },
  agree: { zh: '我已阅读并同意', en: 'I have read and agree' },
  confirmOpenTips1: { zh: '确认并开通该套餐', en: 'Confirm and open this package' },
  confirmOpenTips2: { zh: '您还没有开通会员套餐', en: "You haven't activated the membership package yet" },
  confirmOpenTips3: { zh: '会员有效期至', en: 'Period of validity' },
  confirmOpenTips5: { zh: '每月自动续费，到期按', en: 'Monthly automatic renewal, upon expiration' },
  yuan: { zh: '元', en: 'yuan' },
  autoTips5: { zh: '续费，可随时取消', en: 'Renewal, can be cancelled at any time' },
  vipTit1: { zh: '专属员工', en: 'Employees' },
  vipDesc1: { zh: '专属员工使用权限', en: 'Exclusive employee access permissions' },
  vipTit2: { zh: '专属素材', en: 'Materials' },
  vipDesc2: { zh: '专属素材使用权限', en: 'Exclusive material usage permission' },
  vipTit3: { zh: '优先生成', en: 'Generation' },
  vipDesc3: { zh: '音视频优先生成', en: 'Priority generation of audio and video' },
  vipTit4: { zh: '优先尊享', en: 'Enjoyment' },
  vipDesc4: { zh: '新功能优先尊享', en: 'Priority enjoyment of new features' },
  vipTips1: { zh: '请选择要开通的会员套餐', en: 'Please select the membership package to be activated' },
  vipTips2: { zh: '已取消', en: 'Cancelled' },
  vipTips3: { zh: '立省', en: 'Save' },
  vipTips4: { zh: '推荐', en: 'recommend' },
}

// package is a reserved word in a module and can't name a const, but it can be a property. Readers
// use the key package, not packageTexts.
addTexts({ package: packageTexts })
