import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'
import { demoBackend } from './demo/plugin.ts'
import { hostPage } from './host-page.ts'

/** Sizes are written in rpx, 1/750 of the screen's width; a rem is 100 of them. */
const rpxToRem = {
  postcssPlugin: 'rpx-to-rem',
  Once(root: { replaceValues: (pattern: RegExp, options: { fast: string }, change: (text: string) => string) => void }) {
    root.replaceValues(/-?[\d.]+rpx\b/g, { fast: 'rpx' }, (text) => `${+(parseFloat(text) / 100).toFixed(4)}rem`)
  },
}

export default defineConfig({
  base: process.env.BASE ?? '/',
  plugins: [vue(), hostPage(), demoBackend()],
  resolve: { alias: { '@': fileURLToPath(new URL('.', import.meta.url)).replace(/\/$/, '') } },
  css: { postcss: { plugins: [rpxToRem] } },
  server: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: Boolean(process.env.PORT) },
  preview: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: Boolean(process.env.PORT) },
  build: {
    target: 'es2022',
    assetsInlineLimit: 1024,
    modulePreload: { polyfill: false },
    // Otherwise the first file would hold all routes, and not only those that it names.
    rolldownOptions: { treeshake: { moduleSideEffects: [{ test: /\/core\/backend\/api\//, sideEffects: false }] } },
  },
  // All components are written with the composition API; this leaves the other one out of the bundle.
  define: { __VUE_OPTIONS_API__: 'false' },
  test: {
    environment: 'happy-dom',
    include: ['{core,components,pages,plugins,demo,shell}/**/*.test.ts'],
    restoreMocks: true,
  },
})
