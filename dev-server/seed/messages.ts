import { MINUTE, timeText, type Text } from './text'

export interface DevMessage {
  id: number
  time: string
  kind: Text
  content: Text
  jumpType: number
  jumpData?: unknown
  read: boolean
}

const ORDER = { zh: '订单消息', en: 'Order' }
const PUBLISH = { zh: '发布消息', en: 'Publishing' }
const PRODUCT = { zh: '选品消息', en: 'Products' }
const WALLET = { zh: '钱包消息', en: 'Wallet' }
const ACTIVITY = { zh: '活动消息', en: 'Activity' }
const SYSTEM = { zh: '系统消息', en: 'System' }

/** Minutes before now, the kind, the text in both languages, and the page that it leads to. */
// prettier-ignore
const rows: [minutes: number, kind: Text, zh: string, en: string, jumpType: number, jumpData?: unknown][] = [
  [3, ORDER, '您推广的“复古蘑菇小夜灯”成交 2 单，预计佣金 ￥65.29。', 'Your “Mushroom night light” sold 2 pieces, about ￥65.29 commission.', 1, { orderNoList: ['QO88410801', 'QO88410802'] }],
  [26, PUBLISH, '视频“睡前仪式感：小兔子拍拍灯”已生成，快去发布吧。', 'Your video “Bedtime ritual” is ready to be published.', 4],
  [95, WALLET, '佣金 ￥39.83 已到账。', '￥39.83 commission has arrived.', 7],
  [180, ACTIVITY, '“夏日清凉季”报名开始，爆款小风扇佣金上浮 10%。', '“Cool Summer” is open: 10 % more commission on handheld fans.', 8, 35],
  [410, ORDER, '订单 QO88410799 买家已确认收货。', 'The buyer of order QO88410799 has confirmed receipt.', 2, { orderNoList: ['QO88410799'] }],
  [720, PUBLISH, '2 个账号发布成功，1 个账号发布失败：TikTok 授权已过期，请重新授权后再次发布。', 'Published to 2 accounts, 1 failed: the TikTok authorization has expired. Please authorize the account again and publish once more.', 5],
  [1500, PRODUCT, '您选品库中的“云朵厚底拖鞋”补货了。', '“Cloud slides” in your selection are back in stock.', 6],
  [1980, ORDER, '订单 QO88410655 申请售后，对应佣金暂缓结算。', 'Order QO88410655 is in after-sales, its commission is on hold.', 3, { orderNoList: ['QO88410655'] }],
  [2900, WALLET, '提现 ￥300.00 已提交，预计 1 至 3 个工作日到账。', 'Your withdrawal of ￥300.00 was submitted and takes 1 to 3 working days.', 9],
  [4400, WALLET, '提现 ￥80.00 已到账。', 'Your withdrawal of ￥80.00 has arrived.', 10],
  [5800, PRODUCT, '本周上新 12 款高佣商品。', '12 new high-commission products this week.', 11],
  [7300, ACTIVITY, '恭喜！您在“黑五冲刺赛”中排名第 18。', 'Congratulations, you finished 18th in the “Black Friday Sprint”.', 12, 31],
  [8700, WALLET, '赏金 ￥20.00 已发放。', 'A bounty of ￥20.00 has been paid.', 13],
  [10100, SYSTEM, '欢迎加入 Quvimora！', 'Welcome to Quvimora!', 0],
  ...Array.from({ length: 12 }, (_, i): [number, Text, string, string, number, unknown] => {
    const orderNo = `QO884020${10 + i}`
    return [11600 + i * 1440, ORDER, `订单 ${orderNo} 已结算。`, `Order ${orderNo} has been settled.`, 1, { orderNoList: [orderNo] }]
  }),
]

/** What the demo members have received, the newest first, five of them unread. */
export function demoMessages(): DevMessage[] {
  const now = Date.now()
  return rows.map(([minutes, kind, zh, en, jumpType, jumpData], i) => ({
    id: 900 - i,
    time: timeText(new Date(now - minutes * MINUTE)),
    kind,
    content: { zh, en },
    jumpType,
    jumpData,
    read: i >= 5,
  }))
}
