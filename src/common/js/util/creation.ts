import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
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
import type { UploadedVideoInfo } from '@/types/upload'
import type { AigcTask, AiImageTask, DigitalVideo } from '@/types/video'
import { checkedSave, dataOf, list, record } from './replies'

/** Pages that ask again and again do so without the loading indicator. */
export function loadVideoDetail(id: Segment, options?: CallOptions) {
  return dataOf(SERVICE.GETREQUEST<DigitalVideo>(API.video.detail(id), {}, options), record)
}

/** Resolves with the reply of a success, or of a check that the pages answer with a dialog. */
export function saveVideoEdit(fields: DigitalVideo) {
  return checkedSave(API.video.edit, fields)
}

export function loadAigcDetail(id: Segment, options?: CallOptions) {
  return dataOf(SERVICE.GETREQUEST<AigcTask>(API.video.aigc.detail(id), {}, options), record)
}

/** Sets some fields of a video made by AI, whose record the server takes only whole. */
export async function saveAigcFields(id: Segment, fields: Partial<AigcTask>) {
  const task = await loadAigcDetail(id)
  return (
    task && SERVICE.POSTREQUEST(API.video.aigc.updateDraft, { ...task, ...fields, shortVideoId: task.id })
  )
}

export function loadAigcImageDetail(id: Segment, options?: CallOptions) {
  return dataOf(SERVICE.POSTREQUEST<AiImageTask>(API.video.aigc.imagedetail(id), {}, options), record)
}

/** As options of a picker. */
export function loadAiLanguages() {
  return dataOf(SERVICE.GETREQUEST<AiLanguage[]>(API.video.text.language), (rows) =>
    list(rows).map((row) => ({ ...row, value: row.aiLanguageId, text: row.languageName })),
  )
}

export function loadTimbreLanguages(timbreId: Segment) {
  return dataOf(SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byTimbreId(timbreId)), list)
}

export function loadCustomTimbreLanguages() {
  return dataOf(SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byCustom), list)
}

/** As options of a picker. */
export function loadTypeClass(kind: TypeClassKind) {
  return dataOf(SERVICE.GETREQUEST<TypeClass[]>(API.video.typeClass(kind)), (rows) =>
    list(rows).map((row) => ({ ...row, value: row.id, text: row.typeName })),
  )
}

export function loadTimbres(category: Segment) {
  return dataOf(SERVICE.GETREQUEST<Timbre[]>(API.video.timbreType(category)), list)
}

export function loadCustomTimbres() {
  return dataOf(SERVICE.GETREQUEST<Timbre[]>(API.video.timbre.customTimbre), list)
}

export function loadPeople(category: Segment) {
  return dataOf(SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.list(category)), list)
}

export function loadCustomPeople() {
  return dataOf(SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.customList), list)
}

export function loadCustomMusic() {
  return dataOf(SERVICE.GETREQUEST<MusicTrack[]>(API.video.music.customList), list)
}

/** The name that the server proposes for something new. */
export function loadDefaultTitle(kind: TitleKind) {
  return dataOf(SERVICE.GETREQUEST<string>(API.common.defaultTitle(kind)), (title) => title ?? '')
}

const STORED_AFTER = 300

/** Asks what the server finds out about a stored video, once the store has had a moment to take it in. */
export async function saveUploadVideo(videoUrl: string) {
  await new Promise((resolve) => setTimeout(resolve, STORED_AFTER))
  return dataOf(SERVICE.POSTREQUEST<UploadedVideoInfo>(API.common.uploadVideo, { videoUrl }), record)
}
