import { askAiServer } from '@/components/live/aiServer'
import { askPc } from '@/components/live/pcSuite'

/** Who arranges a room does not wait a minute to hear that a device is gone. */
const PATIENCE = { timeout: 10_000 }

/** Nothing when no answer came, of which the member has been told. */
export const tellPc = <Data>(path: string, body: object) => askPc<Data>(path, body, PATIENCE)

export const tellAiServer = (path: string, body: object) => askAiServer(path, body, PATIENCE)
