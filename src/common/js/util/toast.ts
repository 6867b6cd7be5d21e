import { toast } from '@/platform/notice'

/**
 * Answers false, so that a check can end with its message: `return showToast(...)`. Without a `duration` it stays as long as
 * its text takes to be read.
 */
export function showToast(title: string, icon: 'none' | 'success' = 'none', duration?: number): false {
  toast(title, { icon, ms: duration })
  return false
}
