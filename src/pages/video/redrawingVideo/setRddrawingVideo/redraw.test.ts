import { expect, it } from 'vitest'
import { exampleOf, missingIn, promptOf, redrawFormOf, redrawOf, type RedrawForm } from './redraw'

it.each([
  ['把参考图中的粉色香水瓶替换图一中的蜡烛', '粉色香水瓶', '蜡烛'],
  ['只有使用的内容', '只有使用的内容', ''],
  ['把参考图中的替换图一中的蜡烛', '把参考图中的替换图一中的蜡烛', ''],
  ['', '', ''],
])('has what is said of a picture as one sentence: %s', (prompt, use, replaced) => {
  const example = exampleOf('a.png', prompt)
  expect(example).toEqual({ picture: 'a.png', use, replaced })
  expect(promptOf(example)).toBe(prompt)
})

const said = { picture: 'a.png', use: '香水', replaced: '蜡烛' }
const formWith = (fields: Partial<RedrawForm>) => Object.assign(redrawFormOf({ id: 1 }), fields)

it.each<[string, Partial<RedrawForm>]>([
  ['请先上传原视频', { sourceVideoLink: 'https://a' }],
  ['请输入视频链接', { sourceVideoType: 2, sourceVideoLink: '  ', video: {} }],
  ['请填写产品图片中使用的内容', { video: {}, product: { ...said, use: ' ' } }],
  ['请填写产品图片替换中的内容', { video: {}, product: { ...said, replaced: '' } }],
  ['请填写模特图片中使用的内容', { video: {}, product: said, model: { ...said, use: '' } }],
  ['请填写模特图片替换中的内容', { video: {}, model: { ...said, replaced: ' ' } }],
  ['', { video: {}, model: { picture: '', use: '香水', replaced: '' } }],
])('says what is missing: %s', (message, fields) => {
  expect(missingIn(formWith(fields))).toBe(message)
})

it('sends what is said of a picture that was removed, and leaves the number of shots to the server', () => {
  const form = formWith({ video: {}, expertShotCount: '', scene: 3, product: { ...said, picture: '' } })
  expect(redrawOf(form)).toMatchObject({
    expertShotCount: '0',
    sceneType: '3',
    examplePeoplePrompt: '',
    exampleProductImg: '',
    examplePrompt: '把参考图中的香水替换图一中的蜡烛',
  })
})
