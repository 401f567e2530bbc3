import { paint, sendInParts } from '../media'

// A friend has whistled a little tune for a gift. It is made here, as the demo's pictures are.

export const greeting = '/demo-media/greeting.wav'

/** The notes, in semitones from an A, and how many of them a second has. */
const tune = [3, 7, 10, 12, 10, 7, 5, 7, 10, 15, 15, 15]
const PACE = 4
const RATE = 16_000

function whistled() {
  const samples = Int16Array.from({ length: (tune.length / PACE) * RATE }, (_, at) => {
    const time = at / RATE
    const note = Math.floor(time * PACE)
    // Each note swells and fades, or they would crackle.
    const loudness = Math.sin(Math.PI * (time * PACE - note))
    return 12_000 * loudness * Math.sin(2 * Math.PI * 880 * 2 ** (tune[note]! / 12) * time)
  })
  const header = Buffer.from('RIFF....WAVEfmt ....................data....')
  const size = samples.byteLength
  // One channel of plain samples, two bytes each.
  const numbers = { 4: 36 + size, 16: 16, 20: 0x1_0001, 24: RATE, 28: 2 * RATE, 32: 0x10_0002, 40: size }
  for (const [place, number] of Object.entries(numbers)) header.writeUInt32LE(number, Number(place))
  return Buffer.concat([header, new Uint8Array(samples.buffer)])
}
const sound = whistled()

paint((url, response) => {
  if (url.pathname !== greeting) return false
  sendInParts(response, 'audio/wav', sound)
  return true
})
