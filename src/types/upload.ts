/** The signed permission to store one file. */
export interface UploadSign {
  /** Where the file is stored, also the end of its public address. */
  cosKey: string
  policy: string
  qSignAlgorithm: string
  qAk: string
  qKeyTime: string
  qSignature: string
  /** The store's host, reached over https; the development server gives an address with its own scheme. */
  cosHost: string
  /** The start of every public address; the encoded key follows directly. */
  filePrefix: string
}

/** A stored file, as pages receive it. */
export interface UploadedFile {
  url: string
  /** The name that the picked file had on the device. */
  name: string
  /** Pixels; pictures only. */
  width?: number
  height?: number
  /** As the picked file was: it is lost unless its address is saved. */
  isOnlyHere?: boolean
}

/** What the server finds out about a stored video. */
export interface UploadedVideoInfo {
  videoUrl?: string
  coverPic?: string
  /** Seconds. */
  duration?: number
  /** The duration as shown. */
  formatTime?: string
  /** The seconds that the server counts. */
  formatNumberTime?: number
  realTime?: number
}
