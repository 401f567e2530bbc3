import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { styleSteps } from './core/styles/build.ts'
import { demoBackend } from './demo/plugin.ts'
import { hostPage } from './host-page.ts'
import { notices } from './notices.ts'

export default defineConfig({
  base: process.env.BASE ?? '/',
  plugins: [vue(), hostPage(), notices(), demoBackend()],
  resolve: { alias: { '@': import.meta.dirname } },
  css: { postcss: { plugins: styleSteps } },
  server: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: Boolean(process.env.PORT) },
  // Behind a tunnel or a proxy, the mall goes by a name of its own.
  preview: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: Boolean(process.env.PORT), allowedHosts: true },
  build: {
    // The oldest browsers that the mall runs in, as docs/going-live.md says.
    target: ['chrome92', 'safari15.4', 'ios15.4'],
    assetsInlineLimit: 1024,
    modulePreload: { polyfill: false },
    // Without this, the first file would hold the routes of all groups, and not only of those that it names.
    rolldownOptions: { treeshake: { moduleSideEffects: [{ test: /\/core\/backend\/api\//, sideEffects: false }] } },
  },
  // All components are written with the composition API; this leaves the other one out of the bundle.
  define: { __VUE_OPTIONS_API__: 'false' },
  test: {
    // A test that needs a page says so in its first line: // @vitest-environment happy-dom
    environment: 'node',
    include: ['{core,components,pages,plugins,demo,shell}/**/*.test.ts'],
    restoreMocks: true,
    // Many tests let something fail, and the mall tells of it.
    silent: 'passed-only',
    // A busy machine takes longer than usual to load a test's modules.
    testTimeout: 30_000,
    expect: { poll: { timeout: 15_000 } },
  },
})
