/*
 * Checks the table of texts against the pages and tabs that use it, and how a "%key%" is replaced.
 */
import { expect, test } from 'vitest'
import { localeText } from '@/app/locales'
import { pages } from '@/app/pages'
import { tabBar } from '@/app/tabBar'

const titles = [...pages.map((page) => page.meta.navigationBar.titleText), ...tabBar.map((tab) => tab.text)]

test.each(['zh-Hans', 'en'] as const)('every title and tab label has a text in %s', (locale) => {
  const keys = titles.filter((title) => title?.startsWith('%')) as string[]
  // An unknown key comes back unchanged, so whatever equals its own text here is missing from the
  // table.
  expect(keys.filter((key) => localeText(locale, key) === key)).toEqual([])
})

test('only a whole key is replaced', () => {
  expect(localeText('en', '%pages.common.forgot%')).toBe('Retrieve password')
  // '%pages.common%' is only the beginning of keys, and '%constructor%' is a name that every
  // object inherits.
  for (const text of ['%pages.common%', '%constructor%', '样品管理', '100%', ''])
    expect(localeText('en', text)).toBe(text)
})

test('the tabs stand in the order that their pages name', () => {
  const tabs = pages.filter((page) => page.meta.isTabBar)
  tabs.sort((a, b) => a.meta.tabBarIndex! - b.meta.tabBarIndex!)
  expect(tabs.map((page) => page.path)).toEqual(tabBar.map((tab) => tab.page))
})
