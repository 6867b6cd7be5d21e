import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { API } from '@/config/api'
import { ENGLISH } from '@/types/creation'
import { beSignedIn, toastText } from '@tests/app'
import { server } from '@tests/server'
import { useTranslatedText } from './translation'

const SPANISH = 154
const path = API.video.text.aiTranslate

/** A script as it was loaded, and what the server is asked to translate. */
function loadedScript(text: string, translation = '') {
  const asked = vi.spyOn(globalThis, 'fetch')
  const shown = reactive({ text, translation, languageId: ENGLISH as number })
  const script = useTranslatedText(shown)
  script.setStored()
  return { shown, script, asked }
}

beforeEach(beSignedIn)

test('a text is translated once, and again when it or the language has changed', async () => {
  const { shown, script, asked } = loadedScript('一盏灯')
  server.failNext(path, { data: { second: 'A lamp' } })
  await script.showTab('translation')
  expect(shown.translation).toBe('A lamp')
  await script.showTab('text')
  await script.showTab('translation')
  expect(asked).toHaveBeenCalledTimes(1)
  await script.setLanguage(SPANISH)
  shown.text = '两盏灯'
  await script.showTab('translation')
  expect(asked.mock.calls.map(([, init]) => JSON.parse(init?.body as string))).toEqual([
    { languageId: ENGLISH, prompt: '一盏灯', languageTranslateCacheEnumId: 1 },
    { languageId: SPANISH, prompt: '一盏灯', languageTranslateCacheEnumId: 1 },
    { languageId: SPANISH, prompt: '两盏灯', languageTranslateCacheEnumId: 1 },
  ])
})

test.each<[string, string, string, (shown: ReturnType<typeof loadedScript>['shown']) => void]>([
  ['as it was loaded', 'A lamp', 'A lamp', () => {}],
  ['of an older text', 'A lamp', '[English] 两盏灯', (shown) => (shown.text = '两盏灯')],
  ['in another language', 'A lamp', '[Spanish] 一盏灯', (shown) => (shown.languageId = SPANISH)],
  [
    'that the member has worked on',
    'A lamp',
    'My lamp',
    (shown) => Object.assign(shown, { text: '两盏灯', translation: 'My lamp' }),
  ],
  ['that nobody has asked for', '', '', (shown) => (shown.text = '两盏灯')],
])('of a translation %s ("%s") "%s" is saved', async (_, loaded, saved, change) => {
  const { shown, script } = loadedScript('一盏灯', loaded)
  change(shown)
  expect(await script.isTranslated()).toBe(true)
  expect([shown.translation, script.currentTranslation()]).toEqual([saved, saved])
})

test.each(['', 'A lamp'])(
  'a failed translation leaves the old one ("%s") to be seen, not to be saved, and is asked for again',
  async (old) => {
    const { shown, script } = loadedScript('一盏灯', old)
    server.failNext(path, { code: 500 })
    await script.setLanguage(SPANISH)
    server.failNext(path, { code: 500 })
    expect(await script.isTranslated()).toBe(false)
    expect([shown.translation, script.currentTranslation()]).toEqual([old, ''])
    expect(await script.isTranslated()).toBe(true)
    expect(script.currentTranslation()).toBe('[Spanish] 一盏灯')
  },
)

test('of two translations only the newest counts, however late the other one comes', async () => {
  const { shown, script } = loadedScript('一盏灯')
  const answers: ((second: string) => void)[] = []
  const slowly = () =>
    new Promise<Response>((resolve) =>
      answers.push((second) => resolve(Response.json({ code: 0, data: { second } }))),
    )
  vi.spyOn(globalThis, 'fetch').mockImplementation(slowly)
  const both = [script.setLanguage(SPANISH), script.setLanguage(ENGLISH)]
  answers[1]?.('A lamp')
  answers[0]?.('Una lámpara')
  await Promise.all(both)
  expect(shown.translation).toBe('A lamp')
})

test('without a text or a language nothing is translated', async () => {
  const { shown, script, asked } = loadedScript('')
  await script.showTab('translation')
  expect(toastText()).toBe('请输入文案')
  await script.setLanguage(0)
  expect(toastText()).toBe('请输入提示词')
  shown.text = '一盏灯'
  await script.showTab('translation')
  expect(toastText()).toBe('请选择语言')
  expect([script.tab, asked.mock.calls.length]).toEqual(['text', 0])
})
