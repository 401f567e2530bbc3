import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin } from 'vite'
import { compressedAssets } from './compress.ts'

type Handler = (request: IncomingMessage, response: ServerResponse) => Promise<boolean>

/** Serves the demo back end beside the front-end, in development and over a finished build. */
export function demoBackend(): Plugin {
  const middleware =
    (load: () => Promise<{ handle: Handler }>) =>
    async (request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void) => {
      if (!/^\/(api\b|demo-)/.test(request.url ?? '')) return next()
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
      server.middlewares.use(middleware(() => server.ssrLoadModule('/demo/server.ts') as Promise<{ handle: Handler }>))
    },
    configurePreviewServer(server) {
      const { alias } = server.config.resolve
      const loaded = runnerImport<{ handle: Handler }>('./demo/server.ts', { resolve: { alias } }).then(({ module }) => module)
      server.middlewares.use(middleware(() => loaded))
      server.middlewares.use(compressedAssets(server.config.build.outDir))
    },
  }
}
