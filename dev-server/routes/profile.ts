import type { Hono } from 'hono'
import { BindingType, SendType } from '../../src/types/signIn'
import { ok, Refusal } from '../reply'
import { signedIn, type World } from '../world'
import { checkProof } from './codes'

interface AccountBody {
  bindingType: (typeof BindingType)[keyof typeof BindingType]
  phonenumber?: string
  email?: string
}

export function profileRoutes(app: Hono, world: World): void {
  app.post('/member/myInfo/save', async (c) => {
    const { detail } = signedIn(c, world)
    const { nickName } = await c.req.json<{ nickName: string }>()
    if (!nickName.trim()) throw new Refusal('昵称不能为空', 'A nickname needs a letter')
    detail.nickName = nickName
    return ok(c)
  })

  app.post('/member/myInfo/avatar', async (c) => {
    const { id, detail } = signedIn(c, world)
    const file = (await c.req.formData()).get('avatarfile')
    if (!(file instanceof File)) throw new Refusal('请选择图片', 'Please choose a picture')
    const key = `member/${id}/avatar-${world.newId()}`
    world.uploads.set(key, { file })
    detail.avatar = `${world.base}/files/${key}`
    return ok(c, { avatar: detail.avatar })
  })

  // It carries no codes, so they have to be checked before: the one to the address that is bound now too.
  app.post('/member/myInfoAuth/binding/account', async (c) => {
    const { detail } = signedIn(c, world)
    const { bindingType, phonenumber = '', email = '' } = await c.req.json<AccountBody>()
    const isPhone = bindingType === BindingType.phone
    const field = isPhone ? 'phonenumber' : 'email'
    const address = isPhone ? phonenumber : email
    const purposes = isPhone ? SendType.phone : SendType.email
    const bound = detail[field]
    // An answer can be lost on its way: asked again, it is the same.
    if (bound && bound !== address) checkProof(world, bound, purposes.current)
    checkProof(world, address, purposes.new)
    detail[field] = address
    return ok(c)
  })

  app.post('/member/myInfo/logout', (c) => {
    world.sessions.delete(c.req.header('authorization') ?? '')
    return ok(c)
  })
}
