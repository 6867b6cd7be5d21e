/*
 * Names the categories of figures, voices, backgrounds and stickers. The rows in figures.ts and
 * decorations.ts refer to these ids as plain numbers, which the type checker cannot compare.
 */
import { TypeClassKind } from '../../src/types/creation'
import type { Text } from './text'

/**
 * The `Record` type demands a list for every kind. Ids do not repeat across kinds.
 */
export const categories: Record<TypeClassKind, { id: number; name: Text }[]> = {
  [TypeClassKind.figures]: [
    { id: 11, name: { zh: '带货主播', en: 'Sales hosts' } },
    { id: 12, name: { zh: '生活达人', en: 'Lifestyle' } },
    { id: 13, name: { zh: '专业讲解', en: 'Experts' } },
  ],
  [TypeClassKind.voices]: [
    { id: 21, name: { zh: '热情带货', en: 'Selling' } },
    { id: 22, name: { zh: '温暖旁白', en: 'Storytelling' } },
    { id: 23, name: { zh: '本地口音', en: 'Local accents' } },
  ],
  [TypeClassKind.backgrounds]: [
    { id: 31, name: { zh: '室内', en: 'Indoors' } },
    { id: 32, name: { zh: '户外', en: 'Outdoors' } },
    { id: 33, name: { zh: '渐变', en: 'Gradients' } },
  ],
  [TypeClassKind.stickers]: [
    { id: 41, name: { zh: '促销', en: 'Sale' } },
    { id: 42, name: { zh: '箭头', en: 'Arrows' } },
    { id: 43, name: { zh: '表情', en: 'Faces' } },
    { id: 44, name: { zh: '装饰', en: 'Sparkle' } },
  ],
}
