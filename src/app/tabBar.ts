/*
 * Describes the tabs that the app shows, in an order that agrees with the `tabBarIndex` values in
 * pages.ts: the community page stands third here and has the index 2 there.
 */
import type { Route } from '@/app/pages'

interface Tab {
  /**
   * Being a `Route`, a path that is not in the page table does not compile.
   */
  page: Route
  icon: string
  selectedIcon: string
  /** Stands for a text of `locales`. */
  text: string
}

/** The tabs from left to right. */
export const tabBar: readonly Tab[] = [
  {
    page: 'pages/home/index',
    icon: 'static/tabBar/home.png',
    selectedIcon: 'static/tabBar/home-focus.png',
    text: '%tabBar.home%',
  },
  {
    page: 'pages/video/guide',
    icon: 'static/tabBar/video.png',
    selectedIcon: 'static/tabBar/video-focus.png',
    text: '%tabBar.video%',
  },
  {
    page: 'pages/community/index',
    icon: 'static/tabBar/community.png',
    selectedIcon: 'static/tabBar/community-focus.png',
    text: '%tabBar.community%',
  },
  {
    page: 'pages/send/index',
    icon: 'static/tabBar/send.png',
    selectedIcon: 'static/tabBar/send-focus.png',
    text: '%tabBar.send%',
  },
  {
    page: 'pages/my/index',
    icon: 'static/tabBar/my.png',
    selectedIcon: 'static/tabBar/my-focus.png',
    text: '%tabBar.my%',
  },
]
