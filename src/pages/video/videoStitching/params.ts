import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { AigcParamType, NOT_CHOSEN, type AigcParam, type AigcTask } from '@/types/video'

export const NONE = {
  [AigcParamType.filters]: { id: NOT_CHOSEN, name: '无滤镜' },
  [AigcParamType.transitions]: { id: NOT_CHOSEN, name: '无转场' },
}

export type ParamKind = keyof typeof NONE

export const ALL = 9_999_999

/** The filters or transitions that the server offers, after the choice of none. */
export async function loadParams(
  kind: ParamKind,
  pageSize: number,
  options?: CallOptions,
): Promise<AigcParam[] | undefined> {
  const query = { pageNum: 1, pageSize }
  const reply = await SERVICE.GETREQUEST<AigcParam[]>(API.video.aigc.paramType(kind), query, options)
  if (reply?.code === 0) return [NONE[kind], ...(reply.data ?? [])]
}

/** So many filters stand on the page, "none" among them. */
const SHOWN = 4

/** Has the chosen filter stand right after "none". */
export function withFilter(filters: AigcParam[], chosen: AigcParam): AigcParam[] {
  const next = filters.filter(({ id }) => id !== chosen.id)
  next.splice(chosen.id === NOT_CHOSEN ? 0 : 1, 0, chosen)
  return next.slice(0, SHOWN)
}

/** The filter that a record has. */
export function filterOf({ useFilterId, useFilterName, useFilterCoverPic: picture }: AigcTask): AigcParam {
  const none = NONE[AigcParamType.filters]
  return {
    id: useFilterId || none.id,
    name: useFilterName || none.name,
    exampleUrl: picture,
    coverPic: picture,
  }
}

/** How a record tells its filter. Without a picture of its own it must not keep that of the one before. */
export const asFilter = ({ id, name, coverPic = '' }: AigcParam) => ({
  useFilterId: id,
  useFilterName: name,
  useFilterCoverPic: coverPic,
})
