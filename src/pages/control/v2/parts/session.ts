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

/** A text that was written on the session's page. */
interface EditedText extends SceneText {
  /** The id of the language into which it was translated. */
  translatedFor?: string
}

/** A session as its page holds it. */
export interface EditedSession extends LiveSession {
  /** The same of all texts that are as the server has them. */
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

/** What the page begins with. Its scenes are the server's own: a mark in them would look like something that was written there. */
export function editedSession(session: LiveSession): EditedSession {
  const spoken = withLanguages(session)
  return { ...spoken, translatedFor: languageOf(spoken) }
}

/**
 * A scene of this session without the translations that were made for another language: they must not be spoken, and the
 * server makes new ones.
 */
export function spokenIn(session: EditedSession, scene: LiveScene): LiveScene {
  const language = languageOf(session)
  const sceneTextList = scene.sceneTextList?.map((text: EditedText) => {
    const { translatedFor = session.translatedFor ?? language } = text
    return translatedFor === language ? text : { ...text, translateText: '' }
  })
  return { ...scene, sceneTextList }
}

const withoutMarks = (scene: LiveScene): LiveScene => ({
  ...scene,
  sceneTextList: scene.sceneTextList?.map((text: EditedText) => ({ ...text, translatedFor: undefined })),
})

export function sessionBody({ shortVideoAccountList = [], ...session }: EditedSession) {
  const spoken = (scene: LiveScene) => spokenIn({ ...session, shortVideoAccountList }, scene)
  return {
    ...session,
    ...presentDevices(),
    translatedFor: undefined,
    sceneList: session.sceneList?.map((scene) => withoutMarks(spoken(scene))),
    accountLanguageList: shortVideoAccountList.map(({ id, sessionLanguageId }) => ({
      shortVideoAccountId: id,
      languageId: sessionLanguageId,
    })),
  }
}

/** A scene of an earlier session as one of this session's own. */
export function takenOver(scene: LiveScene, liveSessionNo: string): LiveScene {
  const owner = { id: undefined, liveSessionId: undefined, liveSessionNo }
  const sceneTextList = scene.sceneTextList?.map((text): EditedText => ({
    ...text,
    ...owner,
    translatedFor: text.languageId === undefined ? undefined : String(text.languageId),
  }))
  return { ...scene, ...owner, sceneTextList }
}
