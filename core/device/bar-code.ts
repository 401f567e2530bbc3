/**
 * The signs of Code 128, the bar code of parcels, by their value: how many modules wide each bar and each space is. The
 * last one ends a code, and one of the three before it begins it.
 */
const SIGNS = `
212222 222122 222221 121223 121322 131222 122213 122312 132212 221213 221312 231212 112232 122132 122231 113222 123122 123221
223211 221132 221231 213212 223112 312131 311222 321122 321221 312212 322112 322211 212123 212321 232121 111323 131123 131321
112313 132113 132311 211313 231113 231311 112133 112331 132131 113123 113321 133121 313121 211331 231131 213113 213311 213131
311123 311321 331121 312113 312311 332111 314111 221411 431111 111224 111422 121124 121421 141122 141221 112214 112412 122114
122411 142112 142211 241211 221114 413111 241112 134111 111242 121142 121241 114212 124112 124211 411212 421112 421211 212141
214121 412121 111143 111341 131141 114113 114311 411113 411311 113141 114131 311141 411131 211412 211214 211232 233111
`.trim().split(/\s+/).map((sign) => [...sign].map(Number))
const MODULES = 11
const START_A = 103
const STOP = 106

/**
 * How far a line may be from a sign, in modules, squared and summed up. With more, what is not sharp passes for other signs: a
 * wrong number that nobody notices. A camera shows the next picture in a moment and gets sharp meanwhile, so there less will do;
 * a photo is all there is, and with less every tenth could not be read.
 */
const TOLERANCE = { photo: 0.35, camera: 0.25 }
export type Source = keyof typeof TOLERANCE
/** Nothing is printed beside a code for ten modules; on a crooked picture less of that is left. */
const QUIET = 4

/** Lines across the picture: how many there are in each direction, and how many directions in half a turn. */
const LINES = 24
const DIRECTIONS = 12
/** A line that lies so near to another reads the same, in pixels. */
const BESIDE = 3

/** Where a line of grey values turns dark and bright, in turns, first bright; between two neighbouring extremes it does so half way. */
function edgesOf(line: Float32Array): number[] {
  const least = line.reduce((least, value) => Math.min(least, value), 255)
  const most = line.reduce((most, value) => Math.max(most, value), 0)
  const depth = Math.max(16, (most - least) / 8)
  const edges: number[] = []
  let from = 0
  let to = 0
  let rises = true
  function turn() {
    const middle = (line[from]! + line[to]!) / 2
    let edge = from
    while (edge < to && line[edge + 1]! < middle === rises) edge++
    edges.push(edge + (middle - line[edge]!) / (line[edge + 1]! - line[edge]! || 1))
  }
  for (let at = 1; at < line.length; at++) {
    if (rises ? line[at]! > line[to]! : line[at]! < line[to]!) to = at
    else if (Math.abs(line[to]! - line[at]!) > depth) {
      turn()
      from = to
      to = at
      rises = !rises
    }
  }
  turn()
  return edges
}

/** The sign whose bars begin at an edge. Ink and blur make all bars wider or thinner alike, so a bar counts only with its space. */
function signAt(edges: number[], at: number, source: Source): number | undefined {
  const module = (edges[at + 6]! - edges[at]!) / MODULES
  let [best, least] = [-1, TOLERANCE[source]]
  SIGNS.forEach((sign, value) => {
    let miss = 0
    for (let i = 0; i < 5; i++) miss += ((edges[at + i + 2]! - edges[at + i]!) / module - sign[i]! - sign[i + 1]!) ** 2
    if (miss < least) [best, least] = [value, miss]
  })
  return best < 0 ? undefined : best
}

/** The values of a code that begins at an edge, without its first sign's set and its check. */
function valuesAt(edges: number[], start: number, source: Source): number[] | undefined {
  const values: number[] = []
  for (let at = start; at + 6 < edges.length; at += 6) {
    const value = signAt(edges, at, source)
    if (value === undefined || value >= START_A !== (at === start || value === STOP)) return undefined
    if (value !== STOP) values.push(value)
    else {
      const check = values.pop()
      return values.reduce((sum, value, at) => sum + value * (at || 1), 0) % 103 === check && values.length > 1 ? values : undefined
    }
  }
  return undefined
}

/** What values mean depends on the set that is in force: capitals and control signs, letters, or pairs of digits. */
function textOf([start, ...values]: number[]): string {
  let set = 'ABC'[start! - START_A]!
  let text = ''
  let isShifted = false
  for (const value of values) {
    const own = isShifted ? (set === 'A' ? 'B' : 'A') : set
    isShifted = false
    if (own === 'C' && value < 100) text += String(value).padStart(2, '0')
    else if (value < 96) text += String.fromCharCode(own === 'A' && value > 63 ? value - 64 : value + 32)
    else if (value === 98) isShifted = true
    else if (value >= 99 && value <= 101) set = 'CBA'[value - 99]!
  }
  return text
}

interface Crossed {
  text: string
  /** Where on the line the code's middle lies. */
  middle: number
}

/** The codes that a line crosses from their first edge to their last, or the other way round. */
function readLine(line: Float32Array, source: Source): Crossed[] {
  const codes: Crossed[] = []
  const edges = edgesOf(line)
  // Bars begin at every second edge, also from the other end.
  if (edges.length % 2) edges.push(line.length)
  for (const way of [edges, edges.map((edge) => line.length - edge).reverse()]) {
    for (let start = 1; start + 18 < way.length; start += 2) {
      const module = (way[start + 6]! - way[start]!) / MODULES
      if (way[start]! - way[start - 1]! < QUIET * module) continue
      const values = valuesAt(way, start, source)
      if (!values) continue
      const middle = (way[start]! + way[start + 6 * (values.length + 2)]!) / 2
      codes.push({ text: textOf(values), middle: way === edges ? middle : line.length - middle })
    }
  }
  return codes
}

/** Reads the bar code in a picture, however it lies; of several the one nearest to the middle. */
export function readBarCode({ data, width, height }: Pick<ImageData, 'data' | 'width' | 'height'>, source: Source): string | undefined {
  const reach = Math.ceil(Math.hypot(width, height) / 2)
  const line = new Float32Array(2 * reach)
  /** Reads along a line at an angle, so many pixels beside the middle; tells how far from there its codes lie. */
  function readAlong(angle: number, aside: number) {
    const [x, y] = [Math.cos(angle), Math.sin(angle)]
    let length = 0
    let before = 0
    for (let along = -reach; along < reach; along++) {
      const column = Math.round(width / 2 + along * x - aside * y)
      const row = Math.round(height / 2 + along * y + aside * x)
      if (column < 0 || column >= width || row < 0 || row >= height) continue
      if (along < 0) before++
      const at = (row * width + column) * 4
      line[length++] = (data[at]! + 2 * data[at + 1]! + data[at + 2]!) / 4
    }
    return readLine(line.subarray(0, length), source).map(({ text, middle }) => ({ text, away: Math.hypot(middle - before, aside) }))
  }

  let nearest: { text?: string; away: number } = { away: Infinity }
  // From the middle outwards, so that no line has to be read beyond the nearest code.
  for (let number = 0; number < LINES; number++) {
    const part = ((number >> 1) + 0.5) / LINES * (number % 2 ? -1 : 1)
    for (let direction = 0; direction < DIRECTIONS; direction++) {
      const angle = (direction / DIRECTIONS) * Math.PI
      const aside = part * (Math.abs(Math.cos(angle)) * height + Math.abs(Math.sin(angle)) * width)
      if (Math.abs(aside) > nearest.away) continue
      for (const code of readAlong(angle, aside)) {
        // A check of one in a hundred is passed by chance now and then, but not twice.
        const isReadAgain = (more: number) => readAlong(angle, aside + more).some(({ text }) => text === code.text)
        if (code.away < nearest.away && (isReadAgain(BESIDE) || isReadAgain(-BESIDE))) nearest = code
      }
    }
  }
  return nearest.text
}
