import { computed, onUnmounted, ref, shallowRef, watch, type Ref, type ShallowRef } from 'vue'
import { uploadMedia } from '@/common/js/cosUpload'
import { fetchMedia } from '@/common/js/util'
import { useWhileOpen } from '@/common/js/whileOpen'
import { releaseFile } from '@/platform/files'
import { openFrames, pictureOf, type Frames } from '@/platform/frames'
import { loading } from '@/platform/notice'
import type { ReplaceElementFrame } from '@/types/learningMatrix'

/** Of the surface that marks lie on, however large a phone shows it. */
const WIDTH = 360

/** The frames of one video, drawn on the canvas one at a time, and the elements that the member marks in them. */
export function useFramePicker(canvas: Readonly<ShallowRef<HTMLCanvasElement | null>>, isOpen: Ref<boolean>) {
  const whileOpen = useWhileOpen(isOpen)
  const frames = shallowRef<Frames>()
  const hasFailed = ref(false)
  /** The one that the member wants to see, and the one that is drawn. */
  const wanted = ref(0)
  const drawn = ref<number>()
  const marked = ref<ReplaceElementFrame[]>([])
  /** Of the marked frames, as the member saw them, by their numbers. */
  const pictures = new Map<number, Promise<{ path: string }>>()

  const size = computed(() => {
    const { width = 9, height = 16 } = frames.value ?? {}
    return { canvasWidth: WIDTH, canvasHeight: Math.round((WIDTH * height) / width) }
  })
  const shown = computed(() => marked.value.find(({ extractFrame }) => extractFrame === drawn.value))

  async function open(videoUrl: string) {
    hasFailed.value = false
    const signal = whileOpen()
    try {
      const opened = await loading.following((onProgress) => read(videoUrl, onProgress), signal)
      if (signal.aborted) opened.close()
      else frames.value = opened
    } catch (failure) {
      console.debug('No frames of', videoUrl, failure)
      hasFailed.value = !signal.aborted
    }
  }

  async function read(videoUrl: string, onProgress: (percent: number) => void): Promise<Frames> {
    const { path, release } = await fetchMedia(videoUrl, 'video', onProgress)
    try {
      const opened = await openFrames(path)
      const close = () => {
        opened.close()
        release()
      }
      return { ...opened, close }
    } catch (failure) {
      release()
      throw failure
    }
  }

  let isDrawing = false
  /** Whoever moves on quickly sees what the phone can draw on the way. */
  async function draw() {
    if (isDrawing) return
    isDrawing = true
    const signal = whileOpen()
    try {
      while (frames.value && canvas.value && drawn.value !== wanted.value) {
        const next = wanted.value
        await frames.value.draw(next, canvas.value)
        if (!signal.aborted) drawn.value = next
      }
    } catch (failure) {
      if (signal.aborted) return
      console.debug('No frame', wanted.value, failure)
      hasFailed.value = true
      closeVideo()
    } finally {
      isDrawing = false
    }
  }
  watch([canvas, wanted], draw, { flush: 'post' })

  function mark(marker: ReplaceElementFrame['markers'][number]) {
    if (drawn.value === undefined || !canvas.value) return
    if (shown.value) return void shown.value.markers.push(marker)
    const extractFrame = drawn.value
    const picture = pictures.get(extractFrame) ?? pictureOf(canvas.value).then((path) => ({ path }))
    pictures.set(extractFrame, picture)
    marked.value.push({ ...size.value, coverPic: '', extractFrame, markers: [marker] })
  }

  function unmark(index: number) {
    shown.value?.markers.splice(index, 1)
    marked.value = marked.value.filter(({ markers }) => markers.length)
  }

  /** Gives the marked frames once the server has their pictures. The member is told where it has not. */
  async function store(): Promise<ReplaceElementFrame[] | undefined> {
    const signal = whileOpen()
    for (const frame of marked.value) {
      const picture = await uploadMedia(await pictures.get(frame.extractFrame)!, 'image', signal)
      if (!picture) return
      frame.coverPic = picture.url
    }
    return marked.value
  }

  function closeVideo() {
    frames.value?.close()
    frames.value = drawn.value = undefined
  }

  function close() {
    closeVideo()
    wanted.value = 0
    marked.value = []
    for (const picture of pictures.values()) void picture.then(({ path }) => releaseFile(path))
    pictures.clear()
  }
  watch(isOpen, (now) => now || close())
  onUnmounted(close)

  return { frames, hasFailed, wanted, drawn, marked, shown, size, open, mark, unmark, store }
}
