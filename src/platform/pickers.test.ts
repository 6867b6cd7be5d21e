import { beforeEach, expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { failVideos, openPage, toastText } from '@tests/app'
import { fileOf } from './files'
import { notices } from './notice'
import { relaunch } from './pages'
import { pickImage, pickVideo } from './pickers'

beforeEach(() => setLanguage('zh-CN'))

const fileInput = () => document.querySelector<HTMLInputElement>('input[type=file]')

/** Gives the chooser that is open a file. */
function give(file: File) {
  Object.defineProperty(fileInput(), 'files', { value: [file] })
  fileInput()?.dispatchEvent(new Event('change'))
}

it('gives one picked picture as a local file', async () => {
  const picking = pickImage({ from: ['album', 'camera'] })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  expect(fileInput()?.accept).toBe('image/*')
  expect(fileInput()?.hasAttribute('capture')).toBe(false)
  give(new File(['abc'], 'card.PNG'))
  const file = await picking
  expect(file).toEqual({ path: expect.stringMatching(/\/card\.PNG$/), name: 'card.PNG' })
  expect(await (await fileOf(file.path)).text()).toBe('abc')
  expect(fileInput()).toBeNull()
})

it('takes the choice between album and camera away with its page', async () => {
  await openPage('pages/common/questons/index')
  vi.spyOn(navigator.userActivation, 'isActive', 'get').mockReturnValue(false)
  const refusal = expect(pickImage({ from: ['album', 'camera'] })).rejects.toBeTruthy()
  const choice = () => document.querySelector('body > div > [role=dialog]')
  await vi.waitFor(() => expect(choice()).toBeTruthy())
  relaunch('pages/common/language/index')
  await refusal
  await vi.waitFor(() => expect(choice()).toBeNull())
})

it('waits for a phone that is slow to open its picker, also where the member touches the page meanwhile', async () => {
  vi.useFakeTimers()
  const picking = pickImage({ from: ['album'] })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  await vi.advanceTimersByTimeAsync(2000)
  dispatchEvent(new Event('pointerdown'))
  await vi.advanceTimersByTimeAsync(5000)
  give(new File(['abc'], 'late.png'))
  expect((await picking).name).toBe('late.png')
})

it.each([
  ['the member closes it', () => fileInput()?.dispatchEvent(new Event('cancel'))],
  ['the page is left', () => relaunch('pages/common/questons/index')],
  [
    'the page is left while the phone reads the video',
    async () => {
      give(new File(['abc'], 'a.mov'))
      await vi.waitFor(() => expect(notices.loading).toBeTruthy())
      relaunch('pages/common/questons/index')
      failVideos()
    },
  ],
])('asks for the front camera, and gives nothing when %s', async (_, leave) => {
  await openPage('pages/common/questons/index')
  vi.useFakeTimers()
  const picking = pickVideo({ from: ['camera'], camera: 'front' })
  const refusal = expect(picking).rejects.toEqual({ errMsg: 'chooseVideo:fail cancel' })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  expect(fileInput()?.getAttribute('capture')).toBe('user')
  await leave()
  await vi.advanceTimersByTimeAsync(10_000)
  await refusal
  expect([fileInput(), notices.loading, toastText()]).toEqual([null, undefined, ''])
})

it.each([
  ['a picture that only some phones show', pickImage, new File(['abc'], 'a.heic'), /JPG/],
  ['an empty video', pickVideo, new File([], 'a.mp4'), /空/],
])('takes no file that nobody could open: %s', async (_, pick, file, text) => {
  const picking = pick({ from: ['album'] })
  const refusal = expect(picking).rejects.toEqual({ errMsg: expect.stringMatching(/cancel$/) as string })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  give(file)
  await refusal
  expect(toastText()).toMatch(text)
})
