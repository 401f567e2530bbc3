import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

/** Journeys through the built front-end in a real browser; with `--mode bench` measurements in place of tests. */
export default defineConfig(({ mode }) => ({
  // Some journeys compare with the demo's own data.
  resolve: { alias: { '@': fileURLToPath(new URL('..', import.meta.url)).replace(/\/$/, '') } },
  test: {
    include: [mode === 'bench' ? 'tests/**/*.bench.ts' : 'tests/**/*.journey.ts'],
    globalSetup: 'tests/setup.ts',
    testTimeout: mode === 'bench' ? 600_000 : 60_000,
    hookTimeout: 60_000,
    fileParallelism: mode !== 'bench',
    maxWorkers: '50%',
    // A busy machine answers later than in the second that is usual.
    expect: { poll: { timeout: 15_000 } },
    disableConsoleIntercept: true,
  },
}))
