import type { ReplyEnvelope } from '@/types/reply'
import { signIn } from '../dev-server/routes/session'
import { demo, server } from './server'

/** What the development server answers the demo member: to a GET, or with a body to a POST. */
export async function call<T>(path: string, body?: object, phone = 'zh-CN'): Promise<ReplyEnvelope<T>> {
  const request = new Request(server.world.base + path, {
    method: body ? 'POST' : 'GET',
    headers: { authorization: signIn(server.world, demo()).token, 'accept-language': phone },
    body: body && JSON.stringify(body),
  })
  return (await server.fetch(request)).json() as Promise<ReplyEnvelope<T>>
}
