import { computed, onUnmounted, reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { useSound } from '@/common/js/sound'
import { useTabLists } from '@/common/js/tabLists'
import { showToast } from '@/common/js/util'
import { aiServerFile, aiServerUrl, askAiServer } from '@/components/live/aiServer'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { fetchFromDevice } from '@/config/service/devices'
import { releaseFile } from '@/platform/files'
import { loading } from '@/platform/notice'
import type { VoiceSampleReply, VoicesReply } from '@/types/liveDevice'

/** A voice of the AI live server, which knows it by its name. */
interface DeviceVoice {
  timbreId: string
  timbreName: string
}

const TABS = [
  { value: 0, text: '最近' },
  { value: 1, text: '系统音色', type: 'System' },
  { value: 2, text: '自定义', type: 'Customize' },
]
const OWN = 2

async function askVoices(tab: number) {
  const { recentList, voiceList } = API.live.device
  const type = TABS[tab]?.type
  const reply = await (type
    ? askAiServer<VoicesReply>(voiceList, { type })
    : SERVICE.GETREQUESTDEVICE<VoicesReply>(aiServerUrl() + recentList))
  if (!reply) return
  const { code = 0, msg, voices = [] } = reply
  return { code, msg, data: voices.map((name) => ({ timbreId: name, timbreName: name })) }
}

/** The voices of the AI live server, in tabs. */
export function useDeviceVoices() {
  const voices = useTabLists<DeviceVoice>(askVoices)
  const load = () => void voices.list?.load()
  return reactive({
    tabs: TABS,
    tab: computed(() => voices.tab),
    isOwn: computed(() => voices.tab === OWN),
    list: computed(() => voices.list),
    load,
    /** Asks anew for what it shows: a live may have used another voice since, another phone may have made one. */
    open(tab: number) {
      voices.tab = tab
      load()
    },
  })
}

/** How a voice of the AI live server sounds. */
export function useVoiceSample() {
  const { playing, play, stop } = useSound()
  let file = ''
  /** Ends the wait for a sample that is still on its way. */
  let end = new AbortController()

  function silence() {
    end.abort()
    end = new AbortController()
    stop()
    releaseFile(file)
    file = ''
  }
  onUnmounted(silence)

  async function start(name: string) {
    silence()
    const { signal } = end
    const asked = askAiServer<VoiceSampleReply>(API.live.device.voicePlay, { name })
    const reply = await loading.during(asked, '', signal)
    if (!reply || signal.aborted) return
    if (!reply.url) return showToast(reply.msg || LANMSG.connectFail)
    const sound = await loading.during(fetchFromDevice(aiServerFile(reply.url, '/wav/')), '', signal)
    if (!sound) return
    if (signal.aborted) return releaseFile(sound)
    file = sound
    play(sound)
  }

  return reactive({
    isPlaying: computed(() => playing.value !== ''),
    stop: silence,
    async toggle(name: string) {
      if (playing.value) silence()
      else await start(name)
    },
  })
}
