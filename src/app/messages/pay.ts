import { addTexts } from '.'

export const pay = {
  success: { zh: '支付成功', en: 'Payment successful' },
  fail: { zh: '支付失败', en: 'Payment failed' },
  now: { zh: '现在', en: 'Now' },
  need: { zh: '需', en: 'Need to' },
  pay: { zh: '支付', en: 'pay' },
  or: { zh: '或', en: 'or' },
  payTips: { zh: '请选择付款方式', en: 'Please choose a payment method' },
  balance: { zh: '余额', en: 'Balance' },
  bean: { zh: '豆', en: 'Bean' },
  remainingTime: { zh: '剩余支付时间', en: 'Remaining time' },
  confirmPayment: { zh: '确认支付', en: 'Confirm payment' },
  giveUp: { zh: '放弃', en: 'Give up' },
  continuePayment: { zh: '继续支付', en: 'Continue' },
  continuePaymentTips: { zh: '要放弃本次支付吗？', en: 'Do you want to give up this payment?' },
  successDesc2: { zh: '您已开通会员权益', en: 'You have activated membership benefits' },
  successDesc3: { zh: '您已经购买成功～', en: 'You have made a successful purchase～' },
  successDesc81: {
    zh: '您已成功购买入驻大礼包～',
    en: 'You have successfully purchased the check-in gift package～',
  },
  successDesc82: {
    zh: '您的入驻大礼包购买失败～',
    en: 'Your purchase of the check-in gift package has failed～',
  },
  successTips1: { zh: '您已经获得', en: 'You have already obtained' },
  successTips2: { zh: '智慧豆', en: 'Zhihui Bean' },
  clickReturn: { zh: '点击返回', en: 'Return' },
  repay: { zh: '重新支付', en: 'Repay again' },
  payTips1: {
    zh: '当前所选支付方式不支持，请选择其他支付方式',
    en: 'The currently selected payment method is not supported. Please choose another payment method',
  },
  payTips2: {
    zh: '当前所选支付方式未安装客户端，请先安装相关客户端',
    en: 'The currently selected payment method does not have a client installed. Please install the relevant client first',
  },
  wxpay: { zh: '微信支付', en: 'WeChat Pay' },
  alipay: { zh: '支付宝支付', en: 'Alipay Pay' },
  paypal: { zh: 'Paypal支付', en: 'PayPal Pay' },
  applepay: { zh: 'Apple Pay', en: 'Apple Pay' },
  beanpay: { zh: '智慧豆支付', en: 'Bean Pay' },
  rewardpay: { zh: '赏金支付', en: 'Reward Pay' },
  banlancepay: { zh: '余额支付', en: 'Balance Pay' },
  exitTips: { zh: '确认退出吗？', en: 'Are you sure to exit?' },
  exit: { zh: '退出', en: 'Exit' },
  stay: { zh: '留下', en: 'Stay' },
}

addTexts({ pay })
