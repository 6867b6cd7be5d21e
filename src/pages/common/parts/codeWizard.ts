import { reactive, watch } from 'vue'
import type { MessageTable } from '@/app/messages'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { checkEmail, checkPassword, checkPhone, showToast } from '@/common/js/util'
import { useVerCode, type Channel, type VerCode } from '@/common/js/verCode'
import { untilLeft } from '@/platform/pages'
import { stack } from '@/platform/pages/stack'

/** What the member has typed and proved. A request leaves out what is undefined. */
export interface Proof {
  address: string
  verCode: string
  password?: string
  referralCode?: string
}

/** Answers whether the server agreed; undefined when nobody told. */
export type Finish = (proof: Proof) => Promise<boolean | undefined>

interface CodeWizardOptions {
  channel: Channel
  sendType: number
  /** `newcomer`: offered to whoever is not registered yet; `optional`: offered to everybody. */
  password?: 'newcomer' | 'optional' | 'required'
  /** Whether a code may be sent to the address now; it has its form. */
  admit?: (address: string) => Promise<boolean>
  /** The request that all this is for. While it runs, the wizard takes no other step. */
  finish: Finish
  texts?: MessageTable
  /** For a password that breaks the rule; the rule itself unless given. */
  passwordTips?: string
}

export interface CodeWizard {
  step: 'address' | 'code' | 'password'
  readonly code: VerCode
  zone: string
  password: string
  referralCode: string
  readonly isPasswordRequired: boolean
  readonly texts: MessageTable
  /** Checks what the current step holds and goes on. */
  next: () => Promise<void>
  /** Goes on with an address that only a referral code lets in. */
  refer: (referralCode: string) => Promise<void>
}

/**
 * Proves an address with a code, asks for a password and ends in one request; `CodeWizard` draws its steps. Whoever leaves
 * the page while the server thinks goes no further.
 */
export function useCodeWizard({
  channel,
  sendType,
  password: passwordMode = 'newcomer',
  admit,
  finish,
  texts = LANMSG,
  passwordTips,
}: CodeWizardOptions): CodeWizard {
  const code = useVerCode(channel, sendType, texts)
  const left = untilLeft()

  async function send() {
    if (!left.aborted && (await code.send())) wizard.step = 'code'
  }

  function addressFault(): string | undefined {
    if (channel === 'phone') {
      if (!code.address) return texts.phonePlaceholder
      if (!checkPhone(code.address, wizard.zone)) return texts.phoneTips
    } else {
      if (!code.address) return texts.comEnterEamil
      if (!checkEmail(code.address)) return texts.comEmailTips
    }
  }

  function passwordFault(): string | undefined {
    if (!wizard.password) return passwordMode === 'required' ? texts.comEnterPassword : undefined
    if (!checkPassword(wizard.password)) return passwordTips ?? texts.comPasswordPlaceholder
  }

  /** A code counts once: a request whose answer was lost can have spent it. */
  let mayBeSpent = false

  async function submit() {
    if (left.aborted) return
    const { password, referralCode } = wizard
    const isDone = await finish({
      address: code.address,
      verCode: code.verCode,
      password: password || undefined,
      referralCode: referralCode || undefined,
    })
    if (isDone === false && mayBeSpent) {
      Object.assign(code, { typed: '', sends: 0 })
      wizard.step = 'code'
    }
    mayBeSpent = isDone === undefined
  }

  const steps = {
    async address() {
      const fault = addressFault()
      if (fault) showToast(fault)
      else if (!admit || (await admit(code.address))) await send()
    },
    async code() {
      if (!code.verCode) showToast(texts.comEnterCode)
      else if (!(await code.check())) return
      else if (passwordMode === 'newcomer' && !code.isNew) await submit()
      else wizard.step = 'password'
    },
    async password() {
      const fault = passwordFault()
      if (fault) showToast(fault)
      else await submit()
    },
  }

  const wizard: CodeWizard = reactive({
    step: 'address',
    code,
    zone: '+86',
    password: '',
    referralCode: '',
    isPasswordRequired: passwordMode === 'required',
    texts,
    next: oneAtATime(() => steps[wizard.step]()),
    refer(referralCode: string) {
      wizard.referralCode = referralCode
      return send()
    },
  })
  outliveReload(wizard)
  return wizard
}

/** Some browsers load the page anew while the member reads the code elsewhere: another one would make it worthless. */
function outliveReload(wizard: CodeWizard): void {
  const page = stack.value.at(-1)
  const { code } = wizard
  const { n = '', rc = '', sent } = page?.query ?? {}
  if (page?.isRestored && sent) {
    Object.assign(code, { address: n, isNew: sent === 'new', sends: 1 })
    Object.assign(wizard, { referralCode: rc, step: 'code' })
  }
  watch(
    () => code.sends,
    () => {
      const sending = { n: code.address, rc: wizard.referralCode, sent: code.isNew ? 'new' : 'known' }
      if (page) page.query = { ...page.query, ...sending }
    },
  )
}
