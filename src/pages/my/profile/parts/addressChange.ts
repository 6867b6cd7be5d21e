import { onMounted, reactive, watchEffect } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { checkEmail, checkPhone, showToast } from '@/common/js/util'
import { useVerCode, type Channel, type VerCode } from '@/common/js/verCode'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isLedTo, untilLeft, useNavigation, usePage } from '@/platform/pages'
import { BindingType, SendType } from '@/types/signIn'

export interface AddressChange {
  /** A code proves the bound address, a new one is typed, another code proves that. */
  step: 'current' | 'address' | 'code'
  /** The code for the address of the step. */
  readonly code: VerCode
  /** Checks what the step holds and goes on; nothing but the server's agreement leads past a code. */
  next: () => Promise<void>
}

/** Binds another phone number or e-mail address in place of the `bound` one, or a first one where there is none. */
export function useAddressChange(
  channel: Channel,
  bound: string | undefined,
  /** Once it is bound; asked again when the member confirms once more. */
  finish: () => Promise<unknown>,
): AddressChange {
  const page = usePage()
  const { replace } = useNavigation()
  const left = untilLeft()
  const oldCode = useVerCode(channel, SendType[channel].current)
  const newCode = useVerCode(channel, SendType[channel].new)
  oldCode.address = bound ?? ''
  let isBound = false

  async function bind(): Promise<boolean> {
    if (!newCode.verCode) return showToast(LANMSG.comEnterCode)
    if (!(await newCode.check()) || left.aborted) return false
    const field = channel === 'phone' ? 'phonenumber' : 'email'
    const body = { bindingType: BindingType[channel], [field]: newCode.address }
    return (await SERVICE.POSTREQUEST(API.my.binding.account, body))?.code === 0
  }

  const steps = {
    async current() {
      if (!oldCode.verCode) showToast(LANMSG.comEnterCode)
      else if (await oldCode.check()) change.step = 'address'
    },
    async address() {
      const fault = faultOf(channel, newCode.address)
      if (fault) showToast(fault)
      else if (await newCode.send()) change.step = 'code'
    },
    async code() {
      isBound ||= await bind()
      if (isBound) await finish()
    },
  }

  const change: AddressChange = reactive({
    step: bound ? 'current' : 'address',
    get code(): VerCode {
      return this.step === 'current' ? oldCode : newCode
    },
    next: oneAtATime(() => steps[change.step]()),
  })

  // Some browsers load the page anew while the member reads the code elsewhere: another one would make it worthless.
  const { step, to, ...opened } = page.query
  if (page.isRestored && step) {
    change.step = step as AddressChange['step']
    Object.assign(oldCode, { sends: 1 })
    if (to) Object.assign(newCode, { address: to, sends: 1 })
  } else if (!page.isRestored && !isLedTo(page)) {
    // Anybody can write an address that names another bound one, or none. The profile asks the server.
    onMounted(() => replace('pages/my/profile/index'))
  } else if (bound && !page.isRestored) void oldCode.send()
  watchEffect(() => {
    const isReached = change.step === 'address' || change.code.sends
    const reached = { step: change.step, ...(change.step === 'code' && { to: newCode.address }) }
    page.query = { ...opened, ...(isReached && reached) }
  })
  return change
}

function faultOf(channel: Channel, address: string): string | undefined {
  if (channel === 'phone') {
    if (!address) return LANMSG.phonePlaceholder
    if (!checkPhone(address, '+86')) return LANMSG.phoneTips
  } else {
    if (!address) return LANMSG.my.changeEmailInfoEnterEmail
    if (!checkEmail(address)) return LANMSG.my.changeEmailInfoEnterEmailTips
  }
}
