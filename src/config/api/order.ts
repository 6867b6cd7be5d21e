export const order = {
  afterSale: {
    list: '/ecOrder/afterSaleList',
    detail: '/ecOrder/afterSaleDetail',
  },
  list: '/ecOrder/myOrderList',
  detail: '/ecOrder/detail',
} as const
