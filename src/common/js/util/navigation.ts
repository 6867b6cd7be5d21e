import { openTab } from '@/platform/pages'

export { setTitle as setNavTitle } from '@/platform/pages'

export function toHome(): void {
  openTab('pages/home/index')
}
