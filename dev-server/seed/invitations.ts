import type { InviteMember } from '../../src/types/invite'

/** Whom the demo members have brought in, the latest first; their bounties stand in the ledger. */
export const demoInvited = (base: string): InviteMember[] => [
  { nickName: 'Theo' },
  { nickName: 'Noor' },
  { nickName: 'Mika' },
  { nickName: 'Leo', avatar: `${base}/media/avatars/leo.webp` },
  { nickName: 'Ada', avatar: `${base}/media/avatars/ada.webp` },
]
