import encode from 'qr'
import sharp from 'sharp'
import { paint } from './media'

/** The address of a picture with a code that phones can scan. */
export const qrPicture = (text: string) => `/demo-qr.png?text=${encodeURIComponent(text)}`

function png(text: string): Promise<Buffer> {
  const svg = encode(text, 'svg', { ecc: 'medium', border: 2 }).replace('<svg', '<svg width="480" height="480" shape-rendering="crispEdges"')
  return sharp(Buffer.from(svg)).flatten({ background: '#fff' }).png().toBuffer()
}

/** The picture itself, for what must stand in no address. */
export const qrImage = async (text: string) => `data:image/png;base64,${(await png(text)).toString('base64')}`

paint(async (url, response) => {
  if (url.pathname !== '/demo-qr.png') return false
  response.setHeader('content-type', 'image/png')
  response.end(await png(url.searchParams.get('text') || ' '))
  return true
})
