import { parsed } from '@/platform/http'
import type { TrackingRecord } from '@/types/sale'

/** The parcel of an order, from the text that comes with it. A text that is no record is an empty one. */
export function readTracking(text = ''): TrackingRecord & Required<Pick<TrackingRecord, 'items'>> {
  const record = parsed(text) as TrackingRecord | null
  return {
    carrierName: record?.carrierName,
    trackingNo: record?.trackingNo,
    items: Array.isArray(record?.items) ? record.items : [],
  }
}

/** Where the parcel is now; nothing before it has left. */
export function whereIs(text?: string): string {
  const [latest] = readTracking(text).items
  return [latest?.status, latest?.location].filter(Boolean).join(' · ')
}
