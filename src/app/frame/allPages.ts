import type { Component } from 'vue'

/** By path. A file of its own: the table grows with every page, and a start needs only the first one. */
export const allPages = import.meta.glob<{ default: Component }>([
  '/src/pages/**/*.vue',
  '!/src/pages/**/parts/**',
])
