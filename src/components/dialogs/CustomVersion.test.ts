import { beforeEach, expect, it, vi } from 'vitest'
import type { AppVersionInfo } from '@/types/appVersion'
import { page, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'

// An Android phone: what it downloads with and installs with.
const phone = vi.hoisted(() => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  return {
    downloadFile: vi.fn(),
    open: vi.fn(),
    report: undefined as ((progress: object) => void) | undefined,
  }
})
vi.mock('@capacitor/filesystem', () => ({
  Directory: {},
  Filesystem: {
    rmdir: () => Promise.resolve(),
    mkdir: () => Promise.resolve(),
    getUri: () => Promise.resolve({ uri: 'file:///temp/quvimora.apk' }),
    downloadFile: phone.downloadFile,
    deleteFile: () => Promise.resolve(),
    addListener: (_: string, report: typeof phone.report) => {
      phone.report = report
      return Promise.resolve({ remove: () => Promise.resolve() })
    },
  },
}))
vi.mock('@capacitor-community/file-opener', () => ({ FileOpener: { open: phone.open } }))

import { updateIsRunning } from '@/common/js/appUpdate'
import { notices } from '@/platform/notice'
import { appInfo } from '@/platform/runtime'
import CustomVersion from './CustomVersion.vue'

const url = 'https://apps.example/quvimora.apk'

beforeEach(() => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
  notices.toast = notices.question = undefined
  phone.downloadFile.mockResolvedValue({})
})

async function check(info: AppVersionInfo | undefined, { mode = 1, verSion = '7.4.9' } = {}) {
  server.failNext('/member/common/appVersion', { data: info })
  const heard: string[] = []
  const version = mountIn(CustomVersion, {
    verSion,
    onSub: () => heard.push('sub'),
    onCloseVersion: () => heard.push('closeVersion'),
  })
  await version.init(mode)
  return heard
}

it.each([
  ['1.2.9', '1.2.10', true],
  ['1.2', '1.2.0', false],
  ['1.2', '1.2.1', true],
  ['2.0.0', '1.9.9', false],
  ['1.2.3', '', false],
  // The page has not read the app's version yet.
  ['', appInfo().version, false],
])('an app of version "%s" takes "%s" for newer: %s', async (verSion, latestVersion, isNewer) => {
  const heard = await check({ latestVersion }, { verSion })
  expect(heard).toEqual(isNewer ? [] : ['sub'])
  expect(Boolean(page().queryByText('更新提示'))).toBe(isNewer)
})

it('tells a member who asked that the app is up to date', async () => {
  expect(await check({ latestVersion: '7.4.9' }, { mode: 0 })).toEqual([])
  expect(toastText()).toBe('当前已是最新版本')
})

it('goes on when the member declines', async () => {
  const heard = await check({ latestVersion: '8.0.0' })
  await tap('暂不')
  expect(heard).toEqual(['closeVersion'])
})

it('shows the progress and hands the package to the system once the app is in front', async () => {
  let finish = () => {}
  phone.downloadFile.mockReturnValue(new Promise<void>((resolve) => (finish = resolve)))
  await check({ latestVersion: '8.0.0', webDownloadUrl: url })
  await tap('立即更新')
  await waitFor(() => expect(phone.downloadFile).toBeCalled())
  phone.report?.({ url, bytes: 42, contentLength: 100 })
  await page().findByText('升级中...42%')
  await tap('后台运行')

  await check({ latestVersion: '8.0.0', webDownloadUrl: url })
  await tap('立即更新')
  expect(toastText()).toBe('正在下载中，请稍后')
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  finish()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(phone.open).not.toBeCalled()
  isHidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await waitFor(() =>
    expect(phone.open).toBeCalledWith(expect.objectContaining({ filePath: expect.any(String) })),
  )
  expect(phone.downloadFile).toHaveBeenCalledOnce()
})

it.each([
  ['an open connection', 'http://apps.example/quvimora.apk', undefined, '下载失败，请重试'],
  ['a missing package', url, new Error(`Error downloading file: ${url}`), '下载失败，请重试'],
  [
    'a lost connection',
    url,
    new Error('Error downloading file: Unable to resolve host "apps.example"'),
    '下载失败，请检查网络',
  ],
])('%s ends the update with a message and lets the member try again', async (_, address, error, message) => {
  if (error) phone.downloadFile.mockRejectedValue(error)
  await check({ latestVersion: '8.0.0', webDownloadUrl: address })
  await tap('立即更新')
  await waitFor(() => expect(toastText()).toBe(message))
  await waitFor(() => expect(page().queryByText('后台运行')).toBeNull())
  expect(updateIsRunning()).toBe(false)
  expect(phone.open).not.toBeCalled()
})

it('says why the system did not install the package, in place of the progress', async () => {
  phone.open.mockRejectedValue(new Error('No space left'))
  await check({ latestVersion: '8.0.0', webDownloadUrl: url })
  await tap('立即更新')
  await waitFor(() =>
    expect(notices.question).toMatchObject({ title: '安装失败', text: 'No space left', cancel: false }),
  )
  await waitFor(() => expect(page().queryByText('后台运行')).toBeNull())
})
