/*
 * Pages through a member's messages, counts the unread ones and marks all as read, using the read
 * flag on the stored messages.
 */
import type { Hono } from 'hono'
import type { MessageItem, UnreadCount } from '../../src/types/message'
import { ok, page } from '../reply'
import type { DevMember } from '../seed/members'
import type { DevMessage } from '../seed/messages'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

export function messageRoutes(app: Hono, world: World): void {
  app.get('/member/message/list', (c) => {
    const member = signedIn(c, world)
    const rows = page(member.messages, c.req.query()).map((message) => messageItem(message, member))
    // The total covers all messages, not just those on the page.
    return ok(c, rows, member.messages.length)
  })

  app.get('/member/message/noReadCount', (c) => {
    const unread: UnreadCount = { noReadNum: signedIn(c, world).messages.filter((m) => !m.read).length }
    return ok(c, unread)
  })

  app.post('/member/message/readAll', (c) => {
    // Reaches messages on every page, and changes the stored objects, so the unread count is 0
    // afterwards.
    for (const message of signedIn(c, world).messages) message.read = true
    return ok(c)
  })
}

/**
 * The jump data goes out as JSON text. Just undefined leaves it out, so values such as 0 or null
 * are still sent.
 */
function messageItem(message: DevMessage, member: DevMember): MessageItem {
  return {
    messageId: message.id,
    createTime: message.time,
    typeStr: inLanguageOf(member, message.kind),
    content: inLanguageOf(member, message.content),
    jumpType: message.jumpType,
    jumpJson: message.jumpData === undefined ? undefined : JSON.stringify(message.jumpData),
  }
}
