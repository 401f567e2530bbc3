import type { Component } from 'vue'
import Home from '@/pages/index/index.vue'
import { HOME } from './address'
import { fetchCode } from './arrival'

type Loader = () => Promise<{ default: Component }>

// Most visits begin on the home page, shared links included, so its code comes with the first file.
const ready = new Map<string, Component>([[HOME, Home]])

/** The page component of a route whose code has already arrived. */
export const readyScreen = (route: string) => ready.get(route)

/** The list of all pages' files is only needed beyond the home page, so it stays out of the first load. */
const loaderOf = async (route: string): Promise<Loader> => {
  const { fileOf } = await fetchCode(() => import('./all-files'))
  return fileOf(route)
}

export async function loadScreen(route: string): Promise<Component> {
  const arrived = ready.get(route)
  if (arrived) return arrived
  const load = await loaderOf(route)
  const { default: screen } = await fetchCode(load)
  ready.set(route, screen)
  return screen
}

/** Fetches a page's code ahead of its first opening, which deals with a failure. */
export const prepareScreen = (route: string): Promise<unknown> => loadScreen(route).catch(() => {})
