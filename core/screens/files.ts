import type { Component } from 'vue'
import { fetchCode } from './arrival'

type Loader = () => Promise<{ default: Component }>

/** The page components whose code has already arrived, by route. */
export const readyScreens = new Map<string, Component>()

/** The list of all pages' files is only needed beyond the home page, so it stays out of the first load. */
const loaderOf = async (route: string): Promise<Loader> => {
  const { fileOf } = await fetchCode(() => import('./all-files'))
  return fileOf(route)
}

export async function loadScreen(route: string): Promise<Component> {
  const arrived = readyScreens.get(route)
  if (arrived) return arrived
  const load = await loaderOf(route)
  const { default: screen } = await fetchCode(load)
  readyScreens.set(route, screen)
  return screen
}

/** Fetches a page's code ahead of its first opening, which deals with a failure. */
export const prepareScreen = (route: string): Promise<unknown> => loadScreen(route).catch(() => {})
