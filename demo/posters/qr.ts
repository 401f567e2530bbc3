import { toBuffer, toDataURL } from 'qrcode'
import { paint } from '../media'

/** The address of a picture with a code that phones can scan. */
export const qrPicture = (text: string) => `/demo-qr.png?text=${encodeURIComponent(text)}`

/** The picture itself, for what must stand in no address. */
export const qrImage = (text: string) => toDataURL(text, { width: 480, margin: 2 })

paint(async (url, response) => {
  if (url.pathname !== '/demo-qr.png') return false
  response.setHeader('content-type', 'image/png')
  response.end(await toBuffer(url.searchParams.get('text') || ' ', { width: 480, margin: 2 }))
  return true
})
