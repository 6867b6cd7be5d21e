import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type {
  AiLanguage,
  DigitalPerson,
  MusicTrack,
  Timbre,
  TimbreLanguage,
  TitleKind,
  TypeClass,
  TypeClassKind,
} from '@/types/creation'
import type { ReplyEnvelope } from '@/types/reply'
import type { UploadedVideoInfo } from '@/types/upload'
import type { AigcTask, AiImageTask, DigitalVideo } from '@/types/video'
import { checkedSave, handOn, list, record } from './replies'

type ListCallback<T> = (rows: T[]) => void

export function loadVideoDetail(
  id: Segment,
  callback?: (video: DigitalVideo) => void,
  query: object = {},
  showLoading = true,
) {
  return handOn(
    SERVICE.GETREQUEST<DigitalVideo>(API.video.detail(id), query, undefined, showLoading),
    record,
    callback,
  )
}

/** Hands back the saved fields, which carry no code, or the reply of a check that the pages answer with a dialog. */
export async function saveVideoEdit<Fields extends DigitalVideo>(
  fields: Fields,
  callback?: (result: (Fields & { code?: undefined }) | ReplyEnvelope) => void,
) {
  const reply = await checkedSave(API.video.edit, fields)
  if (!reply) return
  const result = reply.code === 0 ? fields : reply
  callback?.(result)
  return result
}

export function loadAigcDetail(
  id: Segment,
  callback?: (task: AigcTask) => void,
  query: object = {},
  showLoading = true,
) {
  return handOn(
    SERVICE.GETREQUEST<AigcTask>(API.video.aigc.detail(id), query, undefined, showLoading),
    record,
    callback,
  )
}

export function loadAigcImageDetail(
  id: Segment,
  callback?: (task: AiImageTask) => void,
  body: object = {},
  showLoading = true,
) {
  return handOn(
    SERVICE.POSTREQUEST<AiImageTask>(API.video.aigc.imagedetail(id), body, undefined, showLoading),
    record,
    callback,
  )
}

/** As options of a picker. */
export function loadAiLanguages(callback?: ListCallback<AiLanguage & { value: number; text: string }>) {
  return handOn(
    SERVICE.GETREQUEST<AiLanguage[]>(API.video.text.language),
    (reply) => list(reply).map((row) => ({ ...row, value: row.aiLanguageId, text: row.languageName })),
    callback,
  )
}

export function loadTimbreLanguages(timbreId: Segment, callback?: ListCallback<TimbreLanguage>) {
  return handOn(SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byTimbreId(timbreId)), list, callback)
}

export function loadCustomTimbreLanguages(callback?: ListCallback<TimbreLanguage>) {
  return handOn(SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byCustom), list, callback)
}

/** As options of a picker. */
export function loadTypeClass(
  kind: TypeClassKind,
  callback?: ListCallback<TypeClass & { value: number; text: string }>,
) {
  return handOn(
    SERVICE.GETREQUEST<TypeClass[]>(API.video.typeClass(kind)),
    (reply) => list(reply).map((row) => ({ ...row, value: row.id, text: row.typeName })),
    callback,
  )
}

export function loadTimbres(category: Segment, callback?: ListCallback<Timbre>) {
  return handOn(SERVICE.GETREQUEST<Timbre[]>(API.video.timbreType(category)), list, callback)
}

export function loadCustomTimbres(callback?: ListCallback<Timbre>) {
  return handOn(SERVICE.GETREQUEST<Timbre[]>(API.video.timbre.customTimbre), list, callback)
}

export function loadPeople(category: Segment, callback?: ListCallback<DigitalPerson>) {
  return handOn(SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.list(category)), list, callback)
}

export function loadCustomPeople(callback?: ListCallback<DigitalPerson>) {
  return handOn(SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.customList), list, callback)
}

export function loadCustomMusic(callback?: ListCallback<MusicTrack>) {
  return handOn(SERVICE.GETREQUEST<MusicTrack[]>(API.video.music.customList), list, callback)
}

/** The name that the server proposes for something new. */
export function loadDefaultTitle(kind: TitleKind, callback?: (title: string) => void) {
  return handOn(SERVICE.GETREQUEST<string>(API.common.defaultTitle(kind)), ({ data }) => data ?? '', callback)
}

const STORED_AFTER = 300

/** Asks what the server finds out about a stored video, once the store has had a moment to take it in. */
export async function saveUploadVideo(videoUrl: string, callback?: (info: UploadedVideoInfo) => void) {
  await new Promise((resolve) => setTimeout(resolve, STORED_AFTER))
  return handOn(
    SERVICE.POSTREQUEST<UploadedVideoInfo>(API.common.uploadVideo, { videoUrl }),
    record,
    callback,
  )
}
