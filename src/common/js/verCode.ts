import { reactive } from 'vue'
import type { MessageTable } from '@/app/messages'
import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { SentCode } from '@/types/signIn'
import { oneAtATime } from './oneAtATime'
import { getEmailSuffix, getLastStr, joinTexts } from './util'

const CHANNELS = {
  phone: {
    codeLength: 6,
    sendPath: API.common.sendCode,
    checkPath: API.common.validCode,
    receiver: (phonenumber: string) => ({ phonenumber }),
    sentTo: (phonenumber: string, texts: MessageTable) => [texts.comToPhone, getLastStr(phonenumber)],
  },
  email: {
    codeLength: 4,
    sendPath: API.common.emailSendCode,
    checkPath: API.common.emailValidCode,
    receiver: (email: string) => ({ email }),
    sentTo: (email: string, texts: MessageTable) => [texts.comToEmail, getEmailSuffix(email)],
  },
}

export type Channel = keyof typeof CHANNELS

export interface VerCode {
  readonly channel: Channel
  readonly codeLength: number
  /** The phone number or e-mail address that gets the code. */
  address: string
  typed: string
  /** What was typed, once it is complete. */
  readonly verCode: string
  /** The last one that the server refused. */
  readonly wrongCode: string
  /** How many codes were sent. */
  readonly sends: number
  /** Says where the last code went; empty before. */
  readonly msgTips: string
  /** Nobody is registered with this address yet. */
  readonly isNew: boolean
  /** Both answer whether the server agreed; the member has been told when it did not. */
  send: () => Promise<boolean | undefined>
  check: () => Promise<boolean | undefined>
}

/** One verification code, from its request to its check; `CodeEntry` lets the member type it. */
export function useVerCode(channel: Channel, sendType: number, texts: MessageTable = LANMSG): VerCode {
  const { codeLength, sendPath, checkPath, receiver, sentTo } = CHANNELS[channel]

  const code = reactive({
    channel,
    codeLength,
    address: '',
    typed: '',
    get verCode(): string {
      return this.typed.length === codeLength ? this.typed : ''
    },
    wrongCode: '',
    sends: 0,
    get msgTips(): string {
      if (!this.sends) return ''
      const pieces = [...sentTo(this.address, texts), texts.comSendCode]
      // Texts that stay the same in every language are Chinese, which has no blanks.
      return texts === LANMSG ? joinTexts(...pieces) : pieces.join('')
    },
    isNew: false,
    send: oneAtATime(async (): Promise<boolean> => {
      const { address } = code
      const reply = await SERVICE.POSTREQUEST<SentCode>(sendPath, { sendType, ...receiver(address) })
      if (reply?.code !== 0) return false
      // The keyboard stays open meanwhile; the code belongs to the address that it was sent to.
      code.address = address
      code.isNew = reply.data?.flag === 0
      code.sends += 1
      // A new code makes the one before worthless.
      code.typed = ''
      return true
    }),
    check: oneAtATime(async (): Promise<boolean> => {
      const { address } = code
      let checked: string
      do {
        checked = code.verCode
        const reply = await SERVICE.POSTREQUEST(checkPath, { sendType, code: checked, ...receiver(address) })
        if (reply?.code === 0) {
          // The keyboard stays open meanwhile; what counts is the code that was checked.
          code.typed = checked
          return true
        }
        if (reply) code.wrongCode = checked
        // One that was corrected meanwhile has its turn now.
      } while (code.verCode && code.verCode !== checked)
      return false
    }),
  })
  return code
}
