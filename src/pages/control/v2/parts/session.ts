import { getLiveLanguageOptions } from '@/common/js/liveOptions'
import { getLiveBindDevice, getLiveFindDevice } from '@/config/session'
import { boundPc } from '@/common/js/util'
import {
  LiveBgType,
  LiveCameraType,
  PromptVoiceFlag,
  type LiveScene,
  type LiveSession,
  type SceneText,
  type SessionAccount,
} from '@/types/live'

/** A text as the session's page holds it. */
interface EditedText extends SceneText {
  /** The id of the language into which it was translated. */
  translatedFor?: string
}

export const newSession = (liveSessionNo: string, liveType?: number): LiveSession => ({
  liveSessionNo,
  liveType,
  sceneList: [],
  bgType: LiveBgType.real,
  cameraType: LiveCameraType.phone,
  promptVoiceFlag: PromptVoiceFlag.on,
  ...presentDevices(),
})

/** Of the devices that this phone is linked with; what it does not know is left out. */
function presentDevices(): Pick<LiveSession, 'aiDeviceId' | 'liveDeviceId'> {
  const { deviceId: aiDeviceId } = getLiveFindDevice() || {}
  const { deviceId: liveDeviceId } = boundPc(getLiveBindDevice())
  return { ...(aiDeviceId && { aiDeviceId }), ...(liveDeviceId && { liveDeviceId }) }
}

/** A session as the server gives it, with the language in which each account speaks. */
export function withLanguages(session: LiveSession): LiveSession {
  return { ...session, shortVideoAccountList: session.shortVideoAccountList?.map(speaking) }
}

function speaking(account: SessionAccount): SessionAccount {
  const usual = String(account.lastLanguage ?? '')
  const id = String(account.sessionLanguageId || usual)
  const name = id === usual ? undefined : getLiveLanguageOptions().find((option) => option.id === id)?.text
  return { ...account, sessionLanguageId: id, sessionLanguageName: name || account.lastLanguageName }
}

/** The id of the language that is spoken in a session; '' before it has an account. */
export const languageOf = ({ shortVideoAccountList }: Pick<LiveSession, 'shortVideoAccountList'>): string =>
  String(shortVideoAccountList?.[0]?.sessionLanguageId ?? '')

/** Marks the texts of a scene as translated into this language. */
export const translatedFor = (language: string, scene: LiveScene): LiveScene => ({
  ...scene,
  sceneTextList: scene.sceneTextList?.map((text) => ({ ...text, translatedFor: language })),
})

/** What the page begins with. */
export function editedSession(session: LiveSession): LiveSession {
  const spoken = withLanguages(session)
  const sceneList = session.sceneList?.map((scene) => translatedFor(languageOf(spoken), scene))
  return { ...spoken, sceneList }
}

/** A scene without the translations that were made for another language: they must not be spoken, and the server makes new ones. */
export const spokenIn = (language: string, scene: LiveScene): LiveScene => ({
  ...scene,
  sceneTextList: scene.sceneTextList?.map(({ translatedFor, ...text }: EditedText) => {
    const madeFor = translatedFor ?? text.languageId
    return madeFor === undefined || String(madeFor) === language ? text : { ...text, translateText: '' }
  }),
})

export function sessionBody({ shortVideoAccountList = [], ...session }: LiveSession) {
  const language = languageOf({ shortVideoAccountList })
  return {
    ...session,
    ...presentDevices(),
    sceneList: session.sceneList?.map((scene) => spokenIn(language, scene)),
    accountLanguageList: shortVideoAccountList.map(({ id, sessionLanguageId }) => ({
      shortVideoAccountId: id,
      languageId: sessionLanguageId,
    })),
  }
}

/** A scene of an earlier session as one of this session's own. */
export function takenOver(scene: LiveScene, liveSessionNo: string): LiveScene {
  const owner = { id: undefined, liveSessionId: undefined, liveSessionNo }
  const sceneTextList = scene.sceneTextList?.map((text) => ({ ...text, ...owner }))
  return { ...scene, ...owner, sceneTextList }
}
