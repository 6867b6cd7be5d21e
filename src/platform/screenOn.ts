import { onMounted, onUnmounted } from 'vue'
import { inShell } from './shell'

/** How many components want it. */
let wishes = 0
let lock: WakeLockSentinel | undefined

/** The phone does not dim its screen while this component stands. */
export function useScreenOn(): void {
  onMounted(() => {
    wishes++
    void follow()
  })
  onUnmounted(() => {
    wishes--
    void follow()
  })
}

/** One at a time: each takes what the one before has left. */
let last = Promise.resolve()
const follow = () => (last = last.then(settle, settle))

async function settle(): Promise<void> {
  if (inShell) {
    const { KeepAwake } = await import('@capacitor-community/keep-awake')
    await (wishes ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
    return
  }
  // Older browsers cannot do it, and a phone that saves power refuses.
  if (wishes && (!lock || lock.released))
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
  if (!wishes) await lock?.release()
}

// A browser takes it back when its page is hidden.
document.addEventListener('visibilitychange', () => {
  if (wishes && !document.hidden) void follow()
})
