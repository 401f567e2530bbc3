import type { Component } from 'vue'

export { pageTable } from './table'

type Loader = () => Promise<{ default: Component }>

/** Each page is a file at its route; folders named "parts" hold pieces of pages. */
const files = import.meta.glob<{ default: Component }>([
  '/pages/**/*.vue',
  '/plugins/**/*.vue',
  '!**/parts/**',
  '!/pages/index/index.vue',
])

const frameFiles: Record<string, Loader> = {
  '/preview-image': () => import('@/core/frame/preview-image.vue'),
  '/choose-location': () => import('@/core/frame/choose-location.vue'),
  '/open-location': () => import('@/core/frame/open-location.vue'),
  '/scan-code': () => import('@/core/frame/scan-code.vue'),
}

/** Every route of the table has a file. */
export const fileOf = (route: string): Loader => frameFiles[route] ?? files[`${route}.vue`]!
