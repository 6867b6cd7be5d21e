/** What the member can clear: copies of what the server has, and what downloads left behind. */
interface Area {
  title: string
  desc: string
  /** As the file cache takes it: a folder, or all under a root but some folders. */
  place: [folder: string, root?: string, excluded?: string[]]
  /** What costs time and traffic to fetch again is not cleared unasked. */
  asksFirst?: boolean
}

export const AREAS: readonly Area[] = [
  {
    title: '缓存',
    desc: '缓存是使用Quvimora过程中产生的临时数据，清理缓存不会影响Quvimora的正常使用。',
    place: ['', '_doc', ['video', 'image']],
  },
  {
    title: '视频',
    desc: '可删除已缓存的视频文件，删除后不影响使用。',
    place: ['video'],
    asksFirst: true,
  },
  {
    title: '图片',
    desc: '可删除已缓存的图片文件，删除后不影响使用。',
    place: ['image'],
    asksFirst: true,
  },
]

export const percentOf = (bytes: number, size: number) => (size ? (bytes / size) * 100 : 0)

/** How much of the phone the app takes, within a sentence. */
export const shareText = (percent: number) => (percent < 1 ? '不足 1% ' : `${percent.toFixed(2)}%`)
