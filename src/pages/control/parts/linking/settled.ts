import { sleep } from '@/platform/sleep'

/** Devices that were just linked take a moment until they know each other. */
export const settled = (ms = 1500) => sleep(ms)
