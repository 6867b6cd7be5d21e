import { expect, it, vi } from 'vitest'
import { fileOf } from './files'
import { pickImage, pickVideo } from './pickers'

const fileInput = () => document.querySelector<HTMLInputElement>('input[type=file]')

it('gives one picked picture as a local file', async () => {
  const picking = pickImage({ from: ['album', 'camera'], compressed: true })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  expect(fileInput()?.accept).toBe('image/*')
  expect(fileInput()?.hasAttribute('capture')).toBe(false)
  Object.defineProperty(fileInput(), 'files', { value: [new File(['abc'], 'card.PNG')] })
  fileInput()?.dispatchEvent(new Event('change'))
  const file = await picking
  expect(file).toEqual({ path: expect.stringMatching(/\/card\.PNG$/), name: 'card.PNG', size: 3 })
  expect(await (await fileOf(file.path)).text()).toBe('abc')
  expect(fileInput()).toBeNull()
})

it.each([
  { phone: 'tells of it', leave: () => fileInput()?.dispatchEvent(new Event('cancel')) },
  {
    phone: 'does not, when the page is touched again',
    leave: async () => {
      await vi.advanceTimersByTimeAsync(2000)
      dispatchEvent(new Event('pointerdown'))
      await vi.advanceTimersByTimeAsync(1000)
    },
  },
])('asks for the front camera and ends with a cancelled pick on a phone that $phone', async ({ leave }) => {
  vi.useFakeTimers()
  const picking = pickVideo({ from: ['camera'], camera: 'front' })
  const refusal = expect(picking).rejects.toEqual({ errMsg: 'chooseVideo:fail cancel' })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  expect(fileInput()?.getAttribute('capture')).toBe('user')
  await leave()
  await refusal
  expect(fileInput()).toBeNull()
})
