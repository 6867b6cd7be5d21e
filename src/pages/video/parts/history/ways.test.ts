import { describe, expect, it } from 'vitest'
import { asQuery, writeAddress } from '@/platform/pages/address'
import type { MatrixTask } from '@/types/learningMatrix'
import type { MatrixTaskRow } from '@/types/matrix'
import type { OrderInfo } from '@/types/order'
import type { AigcTask, DigitalVideo } from '@/types/video'
import type { Way } from '../way'
import * as tasks from './tasks'
import * as videos from './videos'

/** "open people/index?id=5", without the folder of video creation. */
function written(way: Way | undefined): string | undefined {
  if (!way) return
  const [how, route] = 'open' in way ? ['open', way.open] : ['replace', way.replace]
  return `${how} ${writeAddress(route, asQuery(way.query)).replace(/^#\/(pages\/video\/)?/, '')}`
}

const generating = { videoSource: 4 } as const
const dubbed = { startMixing: 1 }
const mixed = { ...dubbed, mixingSubmitTime: '2026-03-02 20:21:30' }

describe('a video of the history', () => {
  it.each<[string, Partial<DigitalVideo>, string | undefined, Partial<AigcTask>?]>([
    ['with a figure', { videoType: 1, status: 0, step: 6 }, 'open people/index?id=5'],
    ['from own footage', { videoType: 0, status: 3, step: 6 }, 'open edit/index?id=5'],

    ['a prompt', { ...generating, status: 0 }, 'open generation/index?id=5'],
    ['being generated', { ...generating, status: 2 }, 'open generation/detail?id=5'],
    ['lines', { ...generating, ...dubbed, status: 0, step: 1 }, 'replace generation/text?id=5'],
    ['voice', { ...generating, ...dubbed, step: 2 }, 'replace generation/timbre?id=5'],
    ['materials', { ...generating, ...dubbed, step: 3 }, 'replace material/index?id=5&from=generation'],
    ['music', { ...generating, ...dubbed, step: 4 }, 'replace music/index?id=5&from=generation'],
    ['an unknown step', { ...generating, ...dubbed, step: 5 }, undefined],

    ['text-to-video', { videoSource: 5 }, 'replace wenshengVideo/videoGeneration/index?shortVideoId=5', {}],
    [
      'two frames',
      { videoSource: 6 },
      'replace tuShengVideo/firstAndLastFrames/index?id=5',
      { generatorRule: 1 },
    ],
    [
      'pictures',
      { videoSource: 6 },
      'replace tuShengVideo/referenceDiagram/index?id=5',
      { generatorRule: 2 },
    ],
    ['driving', { videoSource: 7, status: 4 }, 'open AiDriven/index?id=5', {}],
    ['stitching', { videoSource: 8 }, 'open videoStitching/index?id=5', { startMixing: 0 }],
    ['images and text', { videoSource: 9 }, 'replace imagesTextVideo/videoGeneration?id=5', {}],
    ['replacement', { videoSource: 10 }, 'replace videoElementReplacement/videoGeneration?id=5', {}],

    ['AI, its lines', { videoSource: 5, step: 1 }, 'replace generation/text?id=5', dubbed],
    [
      'AI, its music',
      { videoSource: 5, step: 4, status: 0 },
      'replace music/index?id=5&from=generation',
      dubbed,
    ],
    [
      'AI, dubbed',
      { videoSource: 10, step: 4, status: 1 },
      'replace aigcDetail/index?id=5&videoSource=10',
      { ...dubbed, videoSource: 10 },
    ],
    [
      'AI, whose dubbing has failed',
      { videoSource: 5, step: 4, status: 3 },
      'replace music/index?id=5&made=2026-03-02%2020%3A21%3A30&from=generation',
      mixed,
    ],
    [
      'driving, whose dubbing has failed',
      { videoSource: 7, step: 4, status: 3 },
      'replace aigcDetail/AiDrivenDetail?id=5&videoSource=7',
      { ...mixed, videoSource: 7 },
    ],
    [
      'driving, dubbed',
      { videoSource: 7, step: 4, status: 2 },
      'replace aigcDetail/AiDrivenDetail?id=5&videoSource=7',
      { ...mixed, videoSource: 7 },
    ],
    [
      'stitching, dubbed',
      { videoSource: 8, step: 4, status: 2 },
      'replace aigcDetail/videoStitchingDetail?id=5&videoSource=8',
      { ...mixed, videoSource: 8 },
    ],
    ['whose list is old', { ...generating, status: 0 }, 'open generation/detail?id=5', { status: 2 }],
    [
      'dubbed since the list has come',
      { ...generating, ...dubbed, status: 2, step: 4 },
      undefined,
      { mixingUrl: 'a.mp4' },
    ],
    [
      'AI, its music, left halfway',
      { videoSource: 5, step: 4, status: 2 },
      'replace music/index?id=5&from=generation',
      dubbed,
    ],
    ['whose record did not come', { videoSource: 7 }, undefined],
  ])('%s: %j leads to %s', async (_, video, way, record = video.videoSource === 4 ? {} : undefined) => {
    expect(written(await videos.wayOf({ id: 5, ...video }, () => Promise.resolve(record)))).toBe(way)
  })

  it.each<[string, Partial<AigcTask>, boolean]>([
    ['whose dubbing was left halfway', { ...generating, ...dubbed }, true],
    ['that was dubbed', { ...generating, ...dubbed, mixingUrl: 'a.mp4' }, false],
    ['of the classic wizard', { videoType: 1 }, false],
  ])('%s: %j can be gone on with, though it is made: %s', (_, video, isOpen) => {
    expect(videos.isEditable({ id: 5, status: 2, ...video })).toBe(isOpen)
  })
})

const learning = { mixType: 2 } as const
const mix = { mixType: 1 } as const
const order = {
  exitsOrder: true,
  orderNo: 'A1',
  aiOrder: { shouldPrice: 60, shouldBalancePrice: 600, totalPrice: 60, totalBalancePrice: 600 },
}

const REDRAW = 'open redrawingVideo/setRddrawingVideo/index?cutId=7'
const EDITOR = 'open learningMatrix/setCamera/index?cutId=7'
const ORDER = 'open learningMatrix/lists/index?cutId=7'
const recorded = { ...learning, timbreMakingSource: 'a.mp3' }
const found = { sourceVideoType: 1, sourceVideoParseStatus: 3 } as const
const redrawn = { id: 1, waitConfirmPicList: [{ realPic: 'a.png' }] }

describe('a matrix task of the history', () => {
  it.each<[Partial<MatrixTaskRow>, string | undefined, Partial<MatrixTask>?]>([
    [{ ...learning, status: '0', step: 1 }, 'open learningMatrix/setTakeGoods/index?cutId=7'],
    [{ ...learning, status: '0', step: 2 }, 'open learningMatrix/accounts/index?cutId=7'],
    [{ ...learning, status: '0', step: 3 }, REDRAW, {}],
    [{ ...learning, status: '0', step: 3 }, EDITOR, { ...found, matrixTaskShotList: [{ id: 1 }] }],
    [{ ...learning, status: '10', step: 3 }, REDRAW, { sourceVideoType: 2, sceneType: '1' }],
    [{ ...learning, status: '8', step: 3 }, REDRAW, { ...found, matrixTaskShotList: [redrawn] }],
    [{ ...learning, status: '8', step: 3 }, EDITOR, { ...found, matrixTaskShotList: [{ id: 1 }] }],
    [{ ...learning, status: '9', step: 3 }, EDITOR, { sourceVideoType: 3 }],
    [{ ...learning, status: '1', step: 3 }, undefined, {}],
    [{ ...recorded, status: '0', step: 4 }, ORDER, { matrixTaskShotList: [{ id: 1 }] }],
    [{ ...recorded, status: '8', step: 3 }, ORDER, { matrixTaskShotList: [{ id: 1 }] }],
    [{ ...learning, status: '0', step: 6 }, ORDER, { matrixTaskShotList: [{ id: 1 }] }],
    // Its shots were given up.
    [{ ...recorded, status: '0', step: 4 }, EDITOR, { sourceVideoType: 1 }],
    [{ ...recorded, status: '9', step: 3 }, EDITOR, { sourceVideoType: 3 }],
    [{ ...recorded, status: '10', step: 3 }, REDRAW, { sourceVideoType: 2, sceneType: '1' }],
    [{ ...learning, status: '0', step: 6 }, EDITOR, { sourceVideoType: 3 }],
    [{ ...learning, status: '9', step: 4 }, 'open learningMatrix/chooseImage/index?cutId=7'],
    [
      { ...learning, status: '10', step: 5 },
      'open learningMatrix/material/index?id=7&matrixTaskShotId=7&businessType=3&pageUrl=chooseImage',
      { peoplePicUrl: 'a.png' },
    ],
    [{ ...learning, status: '10', step: 5 }, ORDER, {}],
    [{ ...learning, status: '10', step: 5 }, undefined],
    [{ ...learning, status: '8', step: 6 }, ORDER],
    [{ ...learning, status: '4', step: 6 }, undefined],
    [{ ...learning, status: '5', step: 1 }, 'open learningMatrix/matrixList/index?cutId=7'],
    [{ ...learning, status: '6' }, 'open learningMatrix/matrixList/index?cutId=7'],
    [{ ...learning, status: '7' }, 'open learningMatrix/matrixList/index?cutId=7'],

    [{ ...mix, status: '0' }, 'open matrix/setTakeGoods/index?cutId=7'],
    [{ ...mix, status: '1', configStatus: 1 }, 'open matrixList/index?cutId=7'],
    [{ ...mix, status: '2', configStatus: 2 }, 'open matrix/setPost/index?cutId=7'],
    [{ ...mix, status: '1', configStatus: 3 }, undefined],
    [{ ...mix, status: '3', configStatus: 2 }, undefined],
    [{ ...mix, status: '5' }, 'open matrixList/index?cutId=7'],
    [{ ...mix, status: '6' }, 'open matrixList/index?mixType=1&cutId=7'],
    [{ ...mix, status: '7' }, 'open matrixList/index?cutId=7'],
  ])('%j leads to %s', async (task, way, record) => {
    const load = () => Promise.resolve(record && { code: 0, data: { id: 7, ...record } })
    expect(written(await tasks.wayOf({ id: 7, ...task } as MatrixTaskRow, load))).toBe(way)
  })

  it.each<[Partial<MatrixTaskRow>, OrderInfo | undefined, string | undefined]>([
    [mix, order, 'open pages/common/pay/index?ot=9&oNo=A1&p=60&b=600&cutId=7'],
    [learning, order, 'open pages/common/pay/index?ot=19&oNo=A1&p=60&b=600&cutId=7'],
    [mix, {}, 'open matrix/lists/index?cutId=7'],
    [learning, {}, ORDER],
    [mix, undefined, undefined],
  ])('%j, unpaid with the order %j, leads to %s', async (kind, info, way) => {
    const task = { id: 7, status: '4', ...kind } as MatrixTaskRow
    expect(written(await tasks.paymentOf(task, () => Promise.resolve(info)))).toBe(way)
  })
})
