import type { Component } from 'vue'
import Home from '@/pages/index/index.vue'
import { HOME } from './address'

type Loader = () => Promise<{ default: Component }>

// Most visits begin on the home page, shared links included, so its code comes with the first file.
const ready = new Map<string, Component>([[HOME, Home]])

/** The page component of a route whose code has already arrived. */
export const readyScreen = (route: string) => ready.get(route)

/** The list of all pages' files is only needed beyond the home page, so it stays out of the first load. */
const loaderOf = async (route: string): Promise<Loader> => {
  const { fileOf } = await import('./all-files')
  return fileOf(route) ?? (() => import('@/core/frame/unbuilt.vue'))
}

async function fetchScreen(route: string): Promise<Component> {
  const arrived = ready.get(route)
  if (arrived) return arrived
  const load = await loaderOf(route)
  const { default: screen } = await load()
  ready.set(route, screen)
  return screen
}

/** Fetches a page's code ahead of its first opening, which deals with a failure. */
export const prepareScreen = (route: string): Promise<unknown> => fetchScreen(route).catch(() => {})

export async function loadScreen(route: string): Promise<Component> {
  try {
    return await fetchScreen(route)
  } catch (error) {
    if (await isOutdated()) location.reload()
    throw error
  }
}

/** A deployment removes the old files: the host page then names another entry than the one that runs here. */
async function isOutdated(): Promise<boolean> {
  const entry = document.querySelector<HTMLScriptElement>('script[type=module][src]')?.getAttribute('src')
  if (!entry || import.meta.env.DEV) return false
  const key = 'reloaded-for'
  try {
    if (sessionStorage.getItem(key) === entry) return false
    const host = await (await fetch(location.pathname, { cache: 'no-store' })).text()
    if (host.includes(entry)) return false
    sessionStorage.setItem(key, entry)
    return true
  } catch {
    return false
  }
}

