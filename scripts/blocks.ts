import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'

// Prints what pages are made of, with the first sentence that each block says of itself: components, and the functions
// that pages take while they are set up. Given a word, what has it in its name, place or sentence, and any other function too.

const word = (process.argv[2] ?? '').toLowerCase()

const firstSentence = (comment = '') =>
  comment
    .replace(/\s+\*? ?/g, ' ')
    .trim()
    .replace(/(?<=\.) .*/, '')

/** What the script of a component begins with, after its imports. */
function componentOf(file: string, text: string) {
  const script = text.replace(/^[^]*<script setup|<template>[^]*$/g, '')
  return [{ name: basename(file, '.vue'), says: firstSentence(/^\/\*\*([^]*?)\*\//m.exec(script)?.[1]) }]
}

const FUNCTION = /(?:^\/\*\*((?:(?!\*\/)[^])*)\*\/\n)?^export (?:async )?(?:function|const) ([a-z]\w*)/gm
const functionsOf = (text: string) =>
  [...text.matchAll(FUNCTION)]
    .filter(([, , name = '']) => word || /^use[A-Z]/.test(name))
    .map(([, comment, name]) => ({ name: `${name}()`, says: firstSentence(comment) }))

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /^(common|components|platform|pages\/.*\bparts)\/.*\.(vue|ts)$/.test(file))
  .filter((file) => !file.endsWith('.test.ts'))
  .map((file) => `src/${file}`)
  .sort()
const rows = files
  .flatMap((file) => {
    const text = readFileSync(file, 'utf8')
    const blocks = file.endsWith('.vue') ? componentOf(file, text) : functionsOf(text)
    return blocks.map((block) => ({ ...block, place: dirname(file) }))
  })
  .filter((row) => Object.values(row).join(' ').toLowerCase().includes(word))

const places = [...new Set(rows.map((row) => row.place))]
const linesOf = (place: string) =>
  rows.filter((row) => row.place === place).map(({ name, says }) => `  ${name.padEnd(28)} ${says}`)
console.log(places.flatMap((place) => [`\n${place}`, ...linesOf(place)]).join('\n'))
