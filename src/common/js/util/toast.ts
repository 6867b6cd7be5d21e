import { toast } from '@/platform/notice'

/** Answers false, so that a check can end with its message: `return showToast(...)`. */
export function showToast(title: string, icon: 'none' | 'success' = 'none', duration = 1500): false {
  toast(title, { icon, ms: duration })
  return false
}
