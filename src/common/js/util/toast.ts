import { toast } from '@/platform/notice'
import { setTitle } from '@/platform/pages'

/** Answers false, so that a check can end with its message: `return showToast(...)`. */
export function showToast(title: string, icon: 'none' | 'success' = 'none', duration = 1500): false {
  toast(title, { icon, ms: duration })
  return false
}

/** Titles the bar of the current page. */
export function setNavTitle(title: string): void {
  setTitle(title)
}
