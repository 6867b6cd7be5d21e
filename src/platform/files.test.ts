import { expect, it } from 'vitest'
import { md5 } from './digest'
import { fileInfo, fileOf, isLocal, localFile, releaseFile } from './files'

it('gives a file an address that ends in its name, until it is released', async () => {
  const path = localFile(new Blob(['abc']), 'my video.MP4')
  expect(path).toMatch(/^blob:[^#]+#\/my video\.MP4$/)
  expect(isLocal(path)).toBe(true)
  expect(await (await fileOf(path)).text()).toBe('abc')
  releaseFile(path)
  expect(isLocal(path)).toBe(false)
  await expect(fileOf(path)).rejects.toHaveProperty('errMsg')
})

it('tells the size and the MD5 digest of a file of any length', async () => {
  expect(await fileInfo(localFile(new Blob([]), 'empty'))).toEqual({
    size: 0,
    digest: 'd41d8cd98f00b204e9800998ecf8427e',
  })
  // Longer than one chunk, with an odd rest.
  const size = 9_000_001
  expect(await fileInfo(localFile(new Blob([new Uint8Array(size).fill(97)]), 'long.bin'))).toEqual({
    size,
    digest: 'e37e242e53d3d9d0338f36b826a9a641',
  })
  expect(md5('中文')).toBe('a7bac2239fcdcb3a067903d8077c4a07')
})
