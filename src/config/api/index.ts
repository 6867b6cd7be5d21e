import { common } from './common'
import { community } from './community'
import { home } from './home'
import { live } from './live'
import { message } from './message'
import { my } from './my'
import { order } from './order'
import { product } from './product'
import { send } from './send'
import { video } from './video'

/** All endpoints of the server, also those that no page asks, without the server's address. */
export const API = { common, video, send, product, my, message, home, order, community, live } as const
