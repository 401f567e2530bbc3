import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin } from 'vite'
import { compressedAssets } from './compress.ts'

type Handler = (request: IncomingMessage, response: ServerResponse) => Promise<boolean>

/** Serves the demo back end beside the front-end, in development and over a finished build. */
export function demoBackend(): Plugin {
  const middleware =
    (load: () => Promise<{ handle: Handler }>, base: string) =>
      async (request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void) => {
        const { url = '/' } = request
        // The demo's data names the front-end's pages and pictures from the host's root, wherever the front-end lies.
        if (base !== '/' && /^\/(\?.*|static\/.*)?$/.test(url)) {
          return response.writeHead(302, { location: base + url.slice(1) }).end()
        }
        if (!/^\/(api\b|demo-)/.test(url)) return next()
        try {
          const { handle } = await load()
          if (!(await handle(request, response))) next()
        } catch (error) {
          next(error)
        }
      }
  return {
    name: 'demo-backend',
    configureServer(server) {
      server.middlewares.use(middleware(() => server.ssrLoadModule('/demo/server.ts') as Promise<{ handle: Handler }>, server.config.base))
    },
    // A module registers answers and effects with others; were it loaded anew alone, orders would be thanked for twice.
    hotUpdate({ modules }) {
      if (this.environment.name === 'ssr' && modules.length) this.environment.moduleGraph.invalidateAll()
    },
    configurePreviewServer(server) {
      const { alias } = server.config.resolve
      const loaded = runnerImport<{ handle: Handler }>('./demo/server.ts', { resolve: { alias } }).then(({ module }) => module)
      server.middlewares.use(middleware(() => loaded, server.config.base))
      server.middlewares.use(compressedAssets(server.config.build.outDir, server.config.mode === 'journeys' ? 5 : undefined))
    },
  }
}
