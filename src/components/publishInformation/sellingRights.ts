import type { PublishGoodsInfo } from '@/types/videoPublish'

/** Where an account may sell: in the platform's showcase before a site of its own. */
export function getDaiH({ platform = '', saleGoodsAuth, saleOwnAuth }: PublishGoodsInfo): string {
  if (saleGoodsAuth === 1) return `${platform}-带橱窗`
  return saleOwnAuth === 1 ? `${platform}-带独立站` : '无带货权限'
}
