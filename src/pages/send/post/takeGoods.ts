import type { Query } from '@/platform/pages'
import type { PostDraft } from '@/types/postDraft'
import { PublishType, type PublishAccountGroup } from '@/types/publication'
import type { SendPlatform } from '@/types/thirdAccount'

/** What the next page is told of a publication. */
export interface TakeGoodsForm {
  videoId?: string
  /** "true" for a video that was uploaded from the phone. */
  isLocal?: string
  /** Seconds. */
  duration?: string
  publishType: PublishType
  productId?: string | number
  /** Chosen on another page, which has settled that the video sells. */
  selectProduct?: PostDraft['selectProduct']
}

export const newForm = ({ vId, local, dur }: Query): TakeGoodsForm => ({
  videoId: vId,
  isLocal: local,
  duration: dur,
  publishType: PublishType.selling,
})

/** Takes over a draft of this video. One that was left over from another would publish with its product. */
export const withDraft = (form: TakeGoodsForm, draft: PostDraft | ''): TakeGoodsForm =>
  draft && form.videoId && String(draft.videoId) === String(form.videoId) ? { ...form, ...draft } : form

/** With nothing chosen yet. What keeps a platform from the video does so for all of its accounts. */
export function asPlatform({
  platform,
  selectFlag,
  shortVideoAccountList,
}: PublishAccountGroup): SendPlatform {
  const disabled = Boolean(selectFlag)
  return {
    dictLabel: platform,
    dictValue: platform,
    selectiD: '',
    shortVideoAccountList: shortVideoAccountList?.map((master) => ({
      ...master,
      disabled,
      childList: master.childList?.map((follower) => ({ ...follower, disabled })),
    })),
  }
}

export const chosenAccounts = (platforms: readonly SendPlatform[]): string =>
  platforms
    .map(({ selectiD }) => selectiD)
    .filter(Boolean)
    .join(',')
