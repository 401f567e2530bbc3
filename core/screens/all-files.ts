import type { Component } from 'vue'

export { pageTable } from './table'

type Loader = () => Promise<{ default: Component }>

/** Each page is a file at its route; folders named "parts" hold pieces of pages. */
const files = import.meta.glob<{ default: Component }>([
  '/pages/**/*.vue',
  '/plugins/**/*.vue',
  '/core/frame/pages/*.vue',
  '!**/parts/**',
  '!/pages/index/index.vue',
])

/** Every route of the table has a file. Large pictures, maps and the scanner are pages of the frame's own. */
export const fileOf = (route: string): Loader => (files[`${route}.vue`] ?? files[`/core/frame/pages${route}.vue`])!
