import { beforeAll, describe, expect, it, vi } from 'vitest'
import { findPage } from '@/app/pages'
import { back, currentNavigation, open, openLink, openTab, relaunch, replace, stack } from '.'
import { readAddress, shownAddress, writeAddress } from './address'
import { setInFront, setReady, stack as openPages, start } from './stack'

const HOME = 'pages/home/index'
const MESSAGES = 'pages/message/index'
const ORDERS = 'pages/order/index'

const routes = () => stack().map(({ route }) => route)

/** Lets the page on top tell what it hears. */
function listen(name: string, heard: string[], holds = false) {
  const page = openPages.value.at(-1)
  if (!page) throw new Error('no page')
  for (const hook of ['show', 'hide', 'unload'] as const)
    page.hooks[hook].add(() => heard.push(`${name} ${hook}`))
  page.hooks.back.add(({ from }) => (heard.push(`${name} back by ${from}`), holds))
  setReady(page)
}

beforeAll(() => {
  // Asked for before the first page stands, as by a notification that started the app.
  open(MESSAGES)
  expect(routes()).toEqual([])
  const home = findPage(HOME)
  if (home) start(home, {})
  expect(routes()).toEqual([HOME, MESSAGES])
})

describe('the page stack', () => {
  it('tells each page when it is covered, uncovered and closed', () => {
    const heard: string[] = []
    openTab(HOME)
    listen('home', heard)
    open(ORDERS, { oNList: '1,2', isMy: false, none: undefined })
    listen('orders', heard)
    expect(stack().at(-1)).toEqual({ route: ORDERS, query: { oNList: '1,2', isMy: 'false' } })
    setInFront(false)
    setInFront(true)
    back()
    expect(heard).toEqual([
      'home show',
      'home hide',
      'orders show',
      'orders hide',
      'orders show',
      'orders back by code',
      'orders unload',
      'home show',
    ])
  })

  it('keeps a tab alive while another is shown, and closes what lies above the tabs', () => {
    const heard: string[] = []
    openTab(HOME)
    const home = openPages.value[0]
    open(MESSAGES)
    listen('messages', heard)
    openTab('pages/my/index')
    expect(routes()).toEqual(['pages/my/index'])
    expect(heard).toEqual(['messages show', 'messages unload'])
    openTab(HOME)
    expect(openPages.value[0]).toBe(home)
  })

  it('builds a tab anew after it was replaced or relaunched', () => {
    openTab(HOME)
    const home = openPages.value[0]
    replace('pages/common/login/index')
    expect(routes()).toEqual(['pages/common/login/index'])
    openTab(HOME)
    expect(openPages.value[0]).not.toBe(home)
    relaunch(ORDERS)
    expect(routes()).toEqual([ORDERS])
    expect(back(1, 'user')).toBe(false)
    back()
    expect(routes()).toEqual([HOME])
  })

  it('goes back several pages, never past the bottom, and not from a page that holds itself open', () => {
    openTab(HOME)
    open(ORDERS)
    open(MESSAGES)
    back(5)
    expect(routes()).toEqual([HOME])
    open(ORDERS)
    listen('orders', [], true)
    back()
    expect(routes()).toEqual([HOME, ORDERS])
  })

  it("moves by a page's own way only while that page is on top", () => {
    openTab(HOME)
    open(ORDERS)
    const orders = currentNavigation()
    open(MESSAGES)
    expect([orders.back(), orders.open(ORDERS), orders.replace(ORDERS), orders.openTab(HOME)]).not.toContain(
      true,
    )
    expect(routes()).toEqual([HOME, ORDERS, MESSAGES])
    back()
    expect(orders.back()).toBe(true)
    expect(routes()).toEqual([HOME])
  })

  it('follows link texts, tabs included, and opens nothing for an unknown route', () => {
    openTab(HOME)
    openLink('/pages/community/detail/index?id=3')
    expect(stack().at(-1)).toEqual({ route: 'pages/community/detail/index', query: { id: '3' } })
    openLink('/pages/video/generation/material?id=3')
    expect(routes()).toEqual([HOME, 'pages/community/detail/index'])
    openLink('/pages/send/index?x=1')
    expect(stack()).toEqual([{ route: 'pages/send/index', query: {} }])
  })
})

it('opens no internal page by a link, fills in none that belongs to the app, and shows nothing in its address of what it holds', () => {
  const CARD = 'pages/my/wallet/bank/new'
  // While the app is developed it does.
  vi.stubEnv('DEV', false)
  openTab('pages/my/index')
  openLink(`/${CARD}?t=e`)
  expect(routes()).toEqual([HOME])
  openLink('/pages/home/ExplosiveVideoList/index?detail=theirs')
  expect(stack().at(-1)).toEqual({ route: 'pages/home/ExplosiveVideoList/index', query: {} })
  back()
  open(CARD, { t: 'e' })
  expect(openPages.value.map(shownAddress)).toEqual([`#/${HOME}`, `#/${CARD}`])
})

it.each(['a&b=c#d', '100%', '名称 "x"', '', '?/%20'])(
  'carries the query value %j unchanged through the address',
  (value) => {
    expect(readAddress(writeAddress(ORDERS, { t: value, u: '1' }))?.query).toEqual({ t: value, u: '1' })
  },
)
