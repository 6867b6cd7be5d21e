import type { Text } from './text'

export interface DevProduct {
  id: number
  dealerId: number
  code: string
  /** Its picture is media/products/NAME.webp. */
  name: string
  title: Text
  currency: string
  price: [from: number, to: number]
  /** The member's share of the price. */
  commission: number
  sold: number
  colours: (keyof typeof COLOURS)[]
  /** The publishing platforms on which it sells. */
  platforms: string[]
}

export const COLOURS = {
  cream: { zh: '奶油白', en: 'Cream' },
  black: { zh: '曜石黑', en: 'Onyx black' },
  pink: { zh: '樱花粉', en: 'Sakura pink' },
  green: { zh: '鼠尾草绿', en: 'Sage green' },
  blue: { zh: '雾霾蓝', en: 'Haze blue' },
  red: { zh: '复古红', en: 'Vintage red' },
  orange: { zh: '落日橙', en: 'Sunset orange' },
  purple: { zh: '香芋紫', en: 'Taro purple' },
  clear: { zh: '透明款', en: 'Clear' },
  wood: { zh: '原木色', en: 'Natural wood' },
} satisfies Record<string, Text>

type Row = [
  name: string,
  zh: string,
  en: string,
  currency: string,
  from: number,
  to: number,
  commission: number,
  sold: number,
  colours: string,
  platforms: string,
]

// prettier-ignore
const rows: Row[] = [
  ['mushroom-lamp', '复古蘑菇小夜灯 触控三档调光 充电款', 'Mushroom night light, touch dimming, rechargeable', '$', 18.9, 26.9, 0.22, 48210, 'orange cream green', 'tiktok youtube instagram'],
  ['lipstick', '丝绒雾面口红 不沾杯 持妆12小时', 'Velvet matte lipstick, transfer-proof, 12 h wear', '$', 8.9, 12.9, 0.3, 36540, 'red pink orange', 'tiktok instagram'],
  ['tumbler', '大容量吸管保温杯 1.2L 车载随行 冰爽24小时', 'Insulated straw tumbler 1.2 L, ice-cold for 24 h', '$', 22.5, 29.9, 0.18, 31877, 'pink green cream', 'tiktok youtube facebook'],
  ['earbuds', '真无线降噪耳机 蓝牙5.4 长续航40小时', 'True wireless earbuds, noise cancelling, 40 h battery', '$', 25.9, 39.9, 0.2, 28650, 'cream black', 'tiktok youtube instagram facebook'],
  ['mini-fan', '手持折叠小风扇 五档风力 可当充电宝', 'Foldable handheld fan, 5 speeds, doubles as power bank', '$', 9.9, 14.9, 0.25, 24310, 'blue pink', 'tiktok facebook'],
  ['portable-blender', '便携榨汁杯 一键冰沙 无线充电', 'Portable blender cup, one-touch smoothies, cordless', '$', 19.9, 27.9, 0.24, 19820, 'pink green', 'tiktok instagram'],
  ['candle', '大豆蜡香薰蜡烛 无花果与雪松', 'Soy wax scented candle, fig and cedar', '£', 11.5, 16, 0.28, 15260, 'cream', 'instagram youtube'],
  ['phone-case', '液态硅胶手机壳 防摔 磁吸无线充', 'Liquid silicone phone case, shockproof, magnetic charging', '$', 6.9, 9.9, 0.35, 14480, 'purple green orange', 'tiktok instagram facebook'],
  ['headphones', '头戴式无线耳机 空间音频 柔软耳罩', 'Over-ear wireless headphones, spatial audio, soft cushions', '$', 45, 69, 0.16, 12930, 'cream black', 'youtube tiktok'],
  ['tote-bag', '加厚帆布托特包 大容量通勤', 'Heavy canvas tote bag, roomy for every day', '€', 12.9, 17.9, 0.26, 11745, 'cream', 'instagram tiktok'],
  ['bunny-light', '硅胶小兔拍拍灯 儿童睡眠灯', 'Silicone bunny night light, tap to change colours', '$', 13.9, 18.9, 0.27, 10890, 'cream pink', 'tiktok youtube'],
  ['perfume', '晨雾花园女士淡香水 50ml', 'Morning Garden eau de toilette, 50 ml', '£', 24, 38, 0.3, 9420, 'pink', 'instagram tiktok'],
  ['serum', '烟酰胺提亮精华液 30ml 敏感肌可用', 'Niacinamide brightening serum 30 ml, for sensitive skin', '$', 12.5, 21.9, 0.32, 9105, 'orange', 'tiktok instagram youtube'],
  ['sunglasses', '复古圆框墨镜 防紫外线 UV400', 'Retro round sunglasses, UV400', '$', 8.5, 8.5, 0.33, 8730, 'orange black', 'instagram'],
  ['speaker', '户外防水蓝牙音箱 重低音 双机互联', 'Waterproof outdoor speaker, deep bass, pairs in stereo', '$', 29.9, 42.9, 0.17, 7960, 'green red', 'youtube facebook'],
  ['smart-watch', '智能运动手表 血氧心率 14天续航', 'Smart sports watch, heart rate and SpO2, 14-day battery', '$', 36, 52, 0.19, 7415, 'black pink', 'youtube tiktok facebook'],
  ['scrunchies', '缎面大肠发圈 五件套', 'Satin scrunchies, set of five', '$', 4.9, 6.9, 0.4, 6980, 'pink green purple', 'tiktok'],
  ['slides', '云朵厚底拖鞋 踩屎感 防滑', 'Cloud slides, pillow-soft thick sole, non-slip', '$', 14.9, 19.9, 0.23, 6530, 'cream green', 'tiktok facebook'],
  ['bucket-hat', '双面渔夫帽 防晒可折叠', 'Reversible bucket hat, sun-proof and packable', '€', 9.9, 12.9, 0.29, 5870, 'blue cream', 'instagram tiktok'],
  ['mug', '手作陶瓷马克杯 420ml 哑光釉', 'Handmade ceramic mug 420 ml, matte glaze', '£', 9, 13.5, 0.25, 5215, 'green cream', 'instagram'],
  ['ring-light', '直播补光灯 十英寸 带手机支架', '10-inch ring light with phone stand', '$', 21.9, 34.9, 0.21, 4760, 'black', 'youtube tiktok'],
  ['makeup-brushes', '云朵化妆刷 八支套装 附收纳筒', 'Cloud-soft makeup brushes, set of eight with case', '$', 10.9, 15.9, 0.34, 4120, 'pink', 'tiktok instagram'],
  ['yoga-mat', '天然橡胶瑜伽垫 防滑加厚 送绑带', 'Natural rubber yoga mat, extra thick, with strap', '$', 23.9, 32.9, 0.2, 3685, 'purple green', 'youtube'],
  ['kettle', '手冲咖啡细口壶 不锈钢 600ml', 'Gooseneck pour-over kettle, stainless steel, 600 ml', '£', 27, 35, 0.18, 2940, 'black cream', 'youtube instagram'],
  ['diffuser', '无火藤条香薰 白茶 120ml', 'Reed diffuser, white tea, 120 ml', '€', 13.5, 18.5, 0.28, 2375, 'clear', 'instagram'],
  ['neck-pillow', '记忆棉U型枕 可水洗 旅行神器', 'Memory foam neck pillow, washable, made for travel', '$', 15.9, 19.9, 0.24, 1820, 'blue purple', 'facebook'],
  ['toothbrush', '声波电动牙刷 五种模式 送四支刷头', 'Sonic toothbrush, five modes, four heads included', '$', 19.5, 28.5, 0.22, 1260, 'cream black', 'tiktok'],
  ['cat-bowl', '陶瓷高脚猫碗 保护颈椎', 'Raised ceramic cat bowl, easy on the neck', '$', 11.9, 15.9, 0.26, 1000, 'cream', 'tiktok facebook'],
  ['plant-pot', '水泥多肉花盆 含托盘', 'Concrete succulent pot with saucer', '€', 7.9, 10.9, 0.3, 640, 'cream green', 'instagram'],
  ['backpack', '轻量防泼水双肩包 15寸电脑位', 'Light water-repellent backpack with 15-inch laptop sleeve', '$', 32.9, 45.9, 0.19, 85, 'green black', 'facebook'],
]

/** The one source of all product lists. */
export const products: DevProduct[] = rows.map(
  ([name, zh, en, currency, from, to, commission, sold, colours, platforms], i) => ({
    id: 5001 + i,
    dealerId: 201 + (i % 6),
    code: `QV${20251 + i * 37}`,
    name,
    title: { zh, en },
    currency,
    // Each colour has a price of its own.
    price: [from, colours.includes(' ') ? to : from],
    commission,
    sold,
    colours: colours.split(' ') as DevProduct['colours'],
    platforms: platforms.split(' '),
  }),
)
