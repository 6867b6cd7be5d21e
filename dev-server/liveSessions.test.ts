import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { LiveSession, SavedLiveSession, SessionsOfDay } from '@/types/live'
import type { LivePhoneStatus } from '@/types/liveDevice'
import { call } from '@tests/call'
import { pc } from '@tests/liveDevices'
import { server } from '@tests/server'

const { control, live } = API.live

const load = async (liveSessionNo: string) =>
  (await call<LiveSession>(control.sessionInfo(liveSessionNo))).data!

it('keeps a session as it was saved, and translates what has no translation', async () => {
  const text = { realText: '大家好' }
  const session: SavedLiveSession = {
    liveSessionNo: '1001No1700000000000',
    title: '首播',
    bgType: 1,
    cameraType: 2,
    accountLanguageList: [{ shortVideoAccountId: 608, languageId: '157' }],
    sceneList: [{ sceneName: '开场', sceneTextList: [text, { ...text, translateText: 'Bonjour' }] }],
  }
  expect(await call(control.sessionCreateOrUpdate, session)).toMatchObject({ code: 0 })
  const saved = await load(session.liveSessionNo)
  expect(saved).toMatchObject({
    title: '首播',
    liveStatus: '0',
    streamIn: expect.stringMatching(/^rtmp:.+\/push\//),
    shortVideoAccountList: [{ id: 608, sessionLanguageId: 157 }],
    sceneList: [
      { sceneTextList: [{ turnNo: 1, translateText: '[French] 大家好' }, { translateText: 'Bonjour' }] },
    ],
  })

  const [scene] = saved.sceneList!
  await call(control.sessionCreateOrUpdate, { ...session, title: '第二场', sceneList: [scene] })
  const days = (await call<SessionsOfDay[]>(control.sessionList)).data!
  const listed = days.flatMap(({ sessionList = [] }) => sessionList).filter(({ id }) => id === saved.id)
  expect(listed).toMatchObject([{ title: '第二场', sceneList: [{ id: scene!.id }] }])

  expect(await call(control.sessionDel(saved.id!), {})).toMatchObject({ code: 0 })
  expect(await call(control.sessionInfo(session.liveSessionNo))).toMatchObject({ code: 500 })
})

it('joins a live phone after a while, which then hears of the layers and the music', async () => {
  const ask = async () => (await call<LivePhoneStatus>(live.deviceStatus('phone'))).data
  expect([await ask(), await ask()]).toEqual([undefined, undefined])
  expect(await ask()).toMatchObject({ joinControl: '0', token: expect.any(String) })
  const status = (await ask())!
  expect(status).toMatchObject({ joinControl: '1', enableStartLive: false })

  const send = vi.fn()
  const { leave } = server.connect(control.liveSebSocket(status.memberId!, 2, status.liveSessionNo!), {
    send,
    close: () => {},
  })
  const play = () => SERVICE.POSTREQUESTDEVICE(`${pc().address}/set_bg_music`, { url: 'http://x/song.mp3' })
  await play()
  leave()
  await play()
  expect(send.mock.calls).toEqual([['{"editorLayers":[]}'], [expect.stringContaining('"isPlay":true')]])
})
