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

it('asks for the front camera and ends with a cancelled pick', async () => {
  const picking = pickVideo({ from: ['camera'], camera: 'front' })
  await vi.waitFor(() => expect(fileInput()).toBeTruthy())
  expect(fileInput()?.getAttribute('capture')).toBe('user')
  fileInput()?.dispatchEvent(new Event('cancel'))
  await expect(picking).rejects.toEqual({ errMsg: 'chooseVideo:fail cancel' })
  expect(fileInput()).toBeNull()
})
