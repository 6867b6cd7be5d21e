import { onUnmounted, ref } from 'vue'
import { LANMSG } from '@/app/store'
import { showToast } from '@/common/js/util'
import { aiServerFile, aiServerUrl, askAiServer } from '@/components/live/aiServer'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { fetchFromDevice } from '@/config/service/devices'
import { releaseFile } from '@/platform/files'
import { DeviceReplyCode, type RoomSnapshot } from '@/types/liveDevice'

/** The picture of the empty live room that the AI live server has. */
export function useRoomPicture() {
  const isThere = ref(false)
  const picture = ref('')
  const isLost = ref(false)
  /** What was begun before the newest look at the picture is dropped. */
  let newest = 0

  function put(file = '') {
    releaseFile(picture.value)
    picture.value = file
  }

  let isLeft = false
  onUnmounted(() => {
    isLeft = true
    newest += 1
    put()
  })

  async function show(address: string) {
    const mine = ++newest
    isThere.value = true
    isLost.value = false
    const file = await fetchFromDevice(address, { showErrMsg: false })
    if (mine !== newest) return releaseFile(file ?? '')
    put(file)
    isLost.value = !file
  }

  async function load(): Promise<void> {
    const mine = ++newest
    isLost.value = false
    const address = aiServerUrl() + API.live.device.getBackground
    const reply = await SERVICE.GETREQUESTDEVICE<{ path?: string }>(address, {}, { showErrMsg: false })
    if (mine !== newest) return
    if (reply?.path) await show(aiServerFile(reply.path))
    else isLost.value = !reply
  }

  async function snap(): Promise<void> {
    const reply = await askAiServer<RoomSnapshot>(API.live.device.snap)
    if (isLeft) return
    if (reply && reply.code !== DeviceReplyCode.done)
      return void showToast(reply.data || reply.msg || LANMSG.connectFail)
    if (reply) showToast(LANMSG.operateOk)
    const { bg_url: address } = reply ?? {}
    // Without an answer it may have photographed all the same.
    await (address ? show(aiServerFile(address, '/background/')) : load())
  }

  return {
    /** The server has one, also where it can't be shown. */
    isThere,
    /** Its address on this phone. */
    picture,
    /** The server did not hand it over; `load` tries again. */
    isLost,
    load,
    /** Has the server photograph the room, as the camera sees it. */
    snap,
  }
}
