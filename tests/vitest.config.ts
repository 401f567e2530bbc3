import { dirname } from 'node:path'
import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'

/** The journey through all pages takes longest; started last, it would run alone at the end. */
class LongestFirst extends BaseSequencer {
  async sort(files: TestSpecification[]) {
    const isLongest = ({ moduleId }: TestSpecification) => Number(moduleId.includes('all-pages'))
    return (await super.sort(files)).sort((a, b) => isLongest(b) - isLongest(a))
  }
}

const included: Record<string, string> = {
  bench: 'tests/**/*.bench.ts',
  'old-phones': 'tests/all-pages.journey.ts',
}

/**
 * Journeys through the built front-end in a real browser; with `--mode bench` measurements in place of tests, with
 * `--mode old-phones` those that are made in an old browser as well.
 */
export default defineConfig(({ mode }) => ({
  // Some journeys compare with the demo's own data.
  resolve: { alias: { '@': dirname(import.meta.dirname) } },
  test: {
    include: [included[mode] ?? 'tests/**/*.journey.ts'],
    globalSetup: 'tests/setup.ts',
    testTimeout: mode === 'bench' ? 600_000 : 120_000,
    hookTimeout: 60_000,
    fileParallelism: mode !== 'bench',
    maxWorkers: '50%',
    sequence: { sequencer: LongestFirst },
    // A busy machine answers later than in the second that is usual.
    expect: { poll: { timeout: 15_000 } },
    disableConsoleIntercept: true,
  },
}))
