import { LANMSG } from '@/app/store'
import { joinTexts } from '@/common/js/util'

/** "600 beans or ¥6", as the server sends them: the member pays one or the other. */
export const eitherPrice = (beans: number | undefined, money: number | undefined): string =>
  joinTexts(
    beans ?? '--',
    LANMSG.videoPage.makeVideoPayBean,
    LANMSG.videoPage.makeVideoPayOr,
    `¥${money ?? '--'}`,
  )
