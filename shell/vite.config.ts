import { cpSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vite'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  root: here('.'),
  // Phones open the start page as a file, and a file may load no modules.
  build: {
    target: ['chrome92', 'safari15.4', 'ios15.4'],
    outDir: here('../dist-shell'),
    emptyOutDir: true,
    lib: { entry: here('./main.ts'), formats: ['iife'], name: 'shell', fileName: () => 'start.js' },
  },
  plugins: [
    {
      name: 'take-the-mall-along',
      // The package also carries the mall's files, though the web view opens the mall on the server.
      closeBundle: () => cpSync(here('../dist'), here('../dist-shell/mall'), { recursive: true }),
    },
  ],
})
