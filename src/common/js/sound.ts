import { onUnmounted, ref } from 'vue'
import { onHide } from '@/platform/pages'
import { playSound } from '@/platform/sound'

/** The one sound that a page plays at a time. It ends when the page is covered or left. */
export function useSound() {
  /** The address of the sound that is heard now. */
  const playing = ref('')
  let silence = () => {}

  function stop() {
    silence()
    silence = () => {}
    playing.value = ''
  }

  function play(address: string) {
    stop()
    silence = playSound(address, { onStart: () => (playing.value = address), onEnd: stop }).stop
  }

  /** A tap on the sound's own `PlayMark`. */
  function toggle(address: string) {
    if (playing.value === address) stop()
    else play(address)
  }

  onHide(stop)
  onUnmounted(stop)
  return { playing, play, stop, toggle }
}
