import { rmSync } from 'node:fs'
import { build, preview } from 'vite'
import type { TestProject } from 'vitest/node'
import { fetchOldChromium, findChromium } from './chromium'

declare module 'vitest' {
  interface ProvidedContext {
    address: string
    chromium: string
  }
}

/** Builds the front-end and serves it with the demo back end for all journeys. */
export default async function setup(project: TestProject) {
  project.provide('chromium', await (import.meta.env.MODE === 'old-phones' ? fetchOldChromium() : findChromium()))
  const outDir = `.cache/journeys-${process.pid}`
  // The test runner's own value would bring the framework's development code into the build.
  process.env.NODE_ENV = 'production'
  await build({ mode: 'production', logLevel: 'warn', build: { outDir, emptyOutDir: true } })
  const isBench = import.meta.env.MODE === 'bench'
  if (isBench) {
    // The least that the framework can show, to compare with.
    const input = 'tests/one-line.html'
    await build({ mode: 'production', logLevel: 'warn', build: { outDir, emptyOutDir: false, copyPublicDir: false, rolldownOptions: { input } } })
  }
  const server = await preview({
    mode: isBench ? 'production' : 'journeys',
    build: { outDir },
    logLevel: 'warn',
    preview: { port: 0, host: '127.0.0.1', strictPort: false },
  })
  project.provide('address', server.resolvedUrls!.local[0])
  return async () => {
    await server.close()
    for (const path of [outDir, `${outDir}-policy.txt`]) rmSync(path, { recursive: true, force: true })
  }
}
