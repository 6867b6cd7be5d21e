import { readdirSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'

// Prints what pages are made of, with the first sentence that each block says of itself: all of them, or those whose
// name, place or sentence has the given word.

const word = (process.argv[2] ?? '').toLowerCase()

/** What the script of a component begins with, after its imports. */
function sentenceOf(file: string): string {
  const script = readFileSync(file, 'utf8').replace(/^[^]*<script setup|<template>[^]*$/g, '')
  const comment = /^\/\*\*([^]*?)\*\//m.exec(script)?.[1] ?? ''
  return comment
    .replace(/\s+\*? ?/g, ' ')
    .trim()
    .replace(/(?<=\.) .*/, '')
}

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /^(components|pages\/.*\bparts)\/.*\.vue$/.test(file))
  .map((file) => `src/${file}`)
  .sort()
const rows = files
  .map((file) => ({
    name: basename(file, '.vue'),
    place: file.replace(/\/[^/]*$/, ''),
    says: sentenceOf(file),
  }))
  .filter((row) => Object.values(row).join(' ').toLowerCase().includes(word))

const places = [...new Set(rows.map((row) => row.place))]
const linesOf = (place: string) =>
  rows.filter((row) => row.place === place).map(({ name, says }) => `  ${name.padEnd(28)} ${says}`)
console.log(places.flatMap((place) => [`\n${place}`, ...linesOf(place)]).join('\n'))
