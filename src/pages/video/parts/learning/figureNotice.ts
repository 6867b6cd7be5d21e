import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { useAsk } from '@/platform/pages'
import type { FaceUpload } from '@/types/learningMatrix'

/** Tells the member from when on a shot can be given the picture of a person. */
export function useFigureNotice() {
  const ask = useAsk()
  return async (): Promise<void> => {
    const path = API.video.learningMatrix.other.faceUpoad
    const reply = await SERVICE.GETREQUEST<FaceUpload>(path, {}, { showError: false, showNoAnswer: false })
    await ask({
      picture: 'static/common/tips-img.png',
      content: reply?.data?.second || '该功能待法规允许后开放',
      confirmText: '确定',
      showCancel: false,
    })
  }
}
