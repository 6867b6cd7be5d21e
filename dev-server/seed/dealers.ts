/*
 * Lists the sellers with their shops and works out which of them offer a given product. A product
 * names one seller by `dealerId`, and the reseller joins in for some products by a rule on the
 * product id, so nothing has to be stored for it. The contract is one text for all sellers, with
 * the line breaks of the template literals as part of it.
 */
import type { DevProduct } from './products'
import type { Text } from './text'

/** A seller whose products members promote. */
export interface DevDealer {
  id: number
  name: Text
  /**
   * Each seller here has between one and three.
   */
  shops: Text[]
  /** Members sign one with this seller, and can then look at its products alone. */
  hasContract: boolean
}

/**
 * Other code refers to these ids as plain numbers: `demoHoldings` has contracts with 201 and 204,
 * and `RESELLER` is 207.
 */
export const dealers: DevDealer[] = [
  {
    id: 201,
    name: { zh: '暖光家居', en: 'Warmlight Home' },
    shops: [
      { zh: '暖光家居旗舰店', en: 'Warmlight Flagship' },
      { zh: '暖光灯饰', en: 'Warmlight Lamps' },
    ],
    hasContract: true,
  },
  {
    id: 202,
    name: { zh: '花漾美妆', en: 'Bloom Beauty' },
    shops: [{ zh: '花漾美妆海外店', en: 'Bloom Beauty Overseas' }],
    hasContract: true,
  },
  {
    id: 203,
    name: { zh: '青禾生活', en: 'Greenleaf Living' },
    shops: [{ zh: '青禾生活馆', en: 'Greenleaf Store' }],
    hasContract: true,
  },
  {
    id: 204,
    name: { zh: '声浪数码', en: 'Soundwave Digital' },
    shops: [
      { zh: '声浪数码旗舰店', en: 'Soundwave Flagship' },
      { zh: '声浪音频', en: 'Soundwave Audio' },
      { zh: '声浪配件', en: 'Soundwave Accessories' },
    ],
    hasContract: true,
  },
  {
    id: 205,
    name: { zh: '拾光杂货', en: 'Daily Finds' },
    shops: [{ zh: '拾光杂货铺', en: 'Daily Finds Shop' }],
    hasContract: false,
  },
  {
    id: 206,
    name: { zh: '轻旅出行', en: 'Lightpack Travel' },
    shops: [{ zh: '轻旅出行专营店', en: 'Lightpack Travel Store' }],
    hasContract: true,
  },
  {
    id: 207,
    name: { zh: '海湾优选', en: 'Harbour Select' },
    shops: [{ zh: '海湾优选跨境店', en: 'Harbour Select Worldwide' }],
    hasContract: true,
  },
]

/** Offers some products of the others too. */
const RESELLER = 207

/**
 * Product 5003 leaves 5 when divided by 7, so it comes from its own seller and from the reseller,
 * while 5004 leaves 6 and has its own seller alone. A product of the reseller itself still lists
 * it once, because both conditions are tested on the same entry. The result keeps the order of
 * `dealers`, so the reseller, being last there, follows the product's own seller.
 */
export const dealersOf = ({ id, dealerId }: DevProduct): DevDealer[] =>
  dealers.filter((dealer) => dealer.id === dealerId || (dealer.id === RESELLER && id % 7 === 5))

/** The same for every seller. */
export const CONTRACT: Text = {
  zh: `一、合作内容
销售方授权您在海外短视频平台推广其商品，商品的价格、库存与佣金以选品大厅展示为准。

二、佣金结算
买家签收且售后期结束后，佣金计入您的可用余额。发生退款的订单不计佣金。

三、推广规范
推广视频应当真实介绍商品，不得夸大功效，不得使用未获授权的音乐、肖像或商标。

四、样品
您可以按样品价购买样品，样品仅供拍摄与体验，不得转售。

五、合同期限
本合同自您确认之日起生效，有效期一年。任何一方均可提前三十日通知对方终止合作，终止前产生的佣金照常结算。`,
  en: `1. What we do together
The seller allows you to promote its products on overseas short-video platforms. Price, stock and commission are as shown in the selection hall.

2. Commission
Your commission is paid into your available balance once the buyer has received the goods and can no longer return them. Refunded orders earn none.

3. Fair promotion
Videos describe the products truthfully, promise nothing they cannot do, and use no music, portraits or brands without permission.

4. Samples
You can buy samples at the sample price. They are for filming and trying out, not for resale.

5. Duration
This contract begins when you confirm it and lasts a year. Either side can end it with thirty days' notice; commission earned until then is paid as usual.`,
}
