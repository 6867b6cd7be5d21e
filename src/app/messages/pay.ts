/*
 * Registers the wording for paying, ordering and withdrawing money, including what a member is
 * told when the outcome of an earlier attempt is unknown. Those warnings state facts about money
 * already moved or perhaps moved, so each fits just one situation. The pairs are split into the
 * pay namespace of both tables on import.
 */
import { addTexts } from '.'

/**
 * An unknown outcome and a known one have separate texts. unclear and unclearTips promise that
 * nothing more is charged until the result is known, so they don't fit a flow that charges again;
 * payAnewTips covers that one and warns of a double charge, while purchaseArrived says the earlier
 * payment did arrive. Likewise orderUnclear and payoutUnclear mean that the attempt may have gone
 * through, orderPlaced and payoutMade that it was made. Despite its name, successDesc82 reports a
 * failed purchase; successDesc81 is its successful counterpart.
 */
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
  unclear: { zh: '付款结果待确认', en: 'Payment not confirmed yet' },
  unclearTips: {
    zh: '还不知道上一次付款是否成功。确认之前，不会再次扣款。',
    en: 'It is not known yet whether your last payment went through. Until it is, nothing more is charged.',
  },
  checkAgain: { zh: '再次查询', en: 'Check again' },
  payAnew: { zh: '重新付款', en: 'Pay again' },
  payAnewTips: {
    zh: '服务器无法告知上一次付款是否成功。如果已经扣款，重新付款会再扣一次。请先核对余额。仍要重新付款吗？',
    en: 'The server cannot tell whether your last payment went through. If it did, paying again charges you twice. Please check your balance first. Pay again anyway?',
  },
  purchaseArrived: {
    zh: '上一次付款已经到账，重新付款会再买一次。',
    en: 'Your last payment has arrived. Paying again buys the same once more.',
  },
  orderUnclear: {
    zh: '订单可能已经生成，再次下单会重复。',
    en: 'The order may exist already. Ordering again would place it twice.',
  },
  orderPlaced: {
    zh: '刚才已经下过单，再次下单会多出一个订单。',
    en: 'You have just placed an order. Ordering again would place another one.',
  },
  orderAgain: { zh: '再次下单', en: 'Order again' },
  payoutUnclear: {
    zh: '上一次提现没有收到回复，可能已经提交。请先核对余额，再决定是否重新提现。',
    en: 'Your last withdrawal was not answered and may have gone through. Please check your balance before you withdraw again.',
  },
  payoutMade: {
    zh: '刚才已经提交过一次提现，重新提现会再提一次。',
    en: 'You have just asked for a withdrawal. This would be another one.',
  },
  payoutAgain: { zh: '重新提现', en: 'Withdraw again' },
  cardChanged: {
    zh: '到账银行卡有变化，请确认',
    en: 'The bank card has changed, please check it',
  },
  otherMember: {
    zh: '登录账号已变化，请重新打开订单',
    en: 'The signed-in account has changed. Please open the order again.',
  },
}

// The tables receive new objects with the chosen strings, so changing pay after this call would
// not change what is displayed. A misspelt key is caught by the compiler in direct access, but
// textAt turns it into an empty text, which matters for keys such as banlancepay.
addTexts({ pay })
