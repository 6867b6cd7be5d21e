/** The record that the steps of video creation fill. */
export interface DigitalVideo {
  id?: number
  /** 0: made from the member's own footage, 1: with a digital figure. */
  videoType?: number
  /** 0: the presenter is on camera, 1: not. */
  shotType?: number
}

/** The same record as the AI generation pages see it. */
export interface AigcTask {
  id?: number
}

export interface AiImageTask {
  id?: number
}
