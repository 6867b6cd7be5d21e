import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { sleep } from '@/platform/sleep'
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
import { checkedSave, dataOf, record } from './replies'

// What pages show in place. These give the whole reply, as `useLoaded` and its kin take it.

export function loadVideoDetail(id: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<DigitalVideo>(API.video.detail(id), {}, options)
}

export function loadAigcDetail(id: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<AigcTask>(API.video.aigc.detail(id), {}, options)
}

export function loadAigcImageDetail(id: Segment, options?: CallOptions) {
  return SERVICE.POSTREQUEST<AiImageTask>(API.video.aigc.imagedetail(id), {}, options)
}

export function loadAiLanguages(options?: CallOptions) {
  return SERVICE.GETREQUEST<AiLanguage[]>(API.video.text.language, {}, options)
}

export function loadTimbreLanguages(timbreId: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byTimbreId(timbreId), {}, options)
}

export function loadCustomTimbreLanguages(options?: CallOptions) {
  return SERVICE.GETREQUEST<TimbreLanguage[]>(API.video.language.byCustom, {}, options)
}

export function loadTypeClass(kind: TypeClassKind, options?: CallOptions) {
  return SERVICE.GETREQUEST<TypeClass[]>(API.video.typeClass(kind), {}, options)
}

export function loadTimbres(category: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<Timbre[]>(API.video.timbreType(category), {}, options)
}

export function loadCustomTimbres(options?: CallOptions) {
  return SERVICE.GETREQUEST<Timbre[]>(API.video.timbre.customTimbre, {}, options)
}

export function loadPeople(category: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.list(category), {}, options)
}

export function loadCustomPeople(options?: CallOptions) {
  return SERVICE.GETREQUEST<DigitalPerson[]>(API.video.people.customList, {}, options)
}

export function loadCustomMusic(options?: CallOptions) {
  return SERVICE.GETREQUEST<MusicTrack[]>(API.video.music.customList, {}, options)
}

/** Resolves with the reply of a success, or of a check that the pages answer with a dialog. */
export function saveVideoEdit(fields: DigitalVideo) {
  return checkedSave(API.video.edit, fields)
}

/** Saves a video made by AI, whose record the server takes only whole. */
export function saveAigcRecord(
  record: DigitalVideo,
  options?: CallOptions,
  path: string = API.video.aigc.updateDraft,
) {
  return SERVICE.POSTREQUEST(path, { ...record, shortVideoId: record.id }, options)
}

/** The name that the server proposes for something new. */
export function loadDefaultTitle(kind: TitleKind) {
  return dataOf(SERVICE.GETREQUEST<string>(API.common.defaultTitle(kind)), (title) => title ?? '')
}

const STORED_AFTER = 300

/** Asks what the server finds out about a stored video, once the store has had a moment to take it in. */
export async function saveUploadVideo(videoUrl: string, options?: CallOptions) {
  await sleep(STORED_AFTER)
  const { uploadVideo } = API.common
  return dataOf(SERVICE.POSTREQUEST<UploadedVideoInfo>(uploadVideo, { videoUrl }, options), record)
}
