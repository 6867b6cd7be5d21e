import { LayerType } from '../../src/types/layer'
import type { LiveLayer } from '../../src/types/live'
import type { Text } from './text'

export interface DevLiveTheme {
  id: number
  name: Text
  /** Names of pictures in media/backgrounds, the first of which is the theme's own. */
  backgrounds: string[]
  /** A background that moves: a clip in media/clips. */
  clip?: string
  /** Names of tracks in media/music. */
  music: string[]
  stickers: LiveLayer[]
}

/** A sticker on a canvas of 360 x 640. */
const sticker = (id: number, name: string, left: number, top: number, width = 90): LiveLayer => ({
  id,
  name,
  type: LayerType.sticker,
  url: `stickers/${name}.webp`,
  aiEditor: {
    angle: '0',
    canvasWidth: '360',
    canvasHeight: '640',
    positionLeft: `${left}`,
    positionTop: `${top}`,
    positionWidth: `${width}`,
    positionHeight: `${width}`,
  },
})

export const liveThemes: DevLiveTheme[] = [
  {
    id: 41,
    name: { zh: '温馨客厅', en: 'Cosy living room' },
    backgrounds: ['living-room', 'peach', 'kitchen'],
    clip: 'candle',
    music: ['slow-morning', 'bedtime'],
    stickers: [sticker(4101, 'new', 16, 90), sticker(4102, 'free-shipping', 250, 480)],
  },
  {
    id: 42,
    name: { zh: '限时抢购，全场半价的大促直播间', en: 'Flash sale with everything at half price' },
    backgrounds: ['shop', 'aurora', 'midnight', 'city'],
    music: ['flash-sale', 'arcade'],
    stickers: [
      sticker(4201, 'half-price', 20, 60, 120),
      sticker(4202, 'fire', 270, 70, 70),
      sticker(4203, 'arrow-down', 150, 520, 60),
    ],
  },
  { id: 43, name: { zh: '简约', en: 'Plain' }, backgrounds: ['mint'], music: [], stickers: [] },
]
