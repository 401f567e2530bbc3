import createPurifier from 'dompurify'
import { dialled } from '@/core/base/dialled'
import { unescapeValue } from '@/core/screens/address'

const tags = `
  a abbr address article aside b big blockquote br caption center cite code col colgroup dd del details dfn div dl dt em
  figcaption figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins kbd li main mark nav ol p pre q rp rt ruby s samp
  section small source span strike strong sub summary sup table tbody td tfoot th thead time tr tt u ul var video
`
const attributes = `
  align alt bgcolor border cellpadding cellspacing color colspan controls dir face height href lang open poster reversed
  rowspan size span src start style title type valign value width
`
const words = (text: string) => text.trim().split(/\s+/)

const isWebAddress = (value: string) => /^(https?:)?\/\//i.test(value)
const isNumber = (value: string) => /^tel:/i.test(value) && dialled(unescapeValue(value.slice(4))) !== ''
const isPicture = (value: string) => /^data:image\//i.test(value)
/** Pictures and videos may also have relative addresses, for files beside the front-end. */
const isRelative = (value: string) => !/^[^/?#]*:/.test(value)

/** Which addresses an attribute may hold. */
const addressRules: Record<string, (value: string) => boolean> = {
  href: (value) => isWebAddress(value) || isNumber(value),
  poster: (value) => isWebAddress(value) || isPicture(value) || isRelative(value),
  src: (value) => isWebAddress(value) || isPicture(value) || isRelative(value),
}

const purifier = createPurifier(window)
purifier.addHook('uponSanitizeAttribute', (_, attribute) => {
  const allows = addressRules[attribute.attrName]
  // Browsers skip control characters and blanks within a scheme.
  if (allows && !allows(attribute.attrValue.replace(/[\u0000-\u0020]/g, ''))) attribute.keepAttr = false
})

const lineEnds = [
  'address,article,aside,blockquote,br,center,dd,div,dl,dt,figcaption,figure,footer',
  'h1,h2,h3,h4,h5,h6,header,hr,li,main,nav,ol,p,pre,section,table,td,th,ul',
].join()

/** Line breaks that an editor writes around its tags are no text, though the view keeps white space. */
function dropSourceBreaks(root: DocumentFragment) {
  root.normalize()
  const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const isEdge = (node: Element | null) => !node || node.matches(lineEnds)
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    const { previousElementSibling: before, nextElementSibling: behind, parentElement: parent } = text
    if (!text.data.includes('\n') || parent?.closest('pre')) continue
    if (!text.data.trim()) text.data = isEdge(before) || isEdge(behind) ? '' : ' '
    else {
      // At an end of <b> or <span>, a break parts words.
      if (isEdge(before ?? parent)) text.data = text.data.replace(/^[ \t]*\n[ \t\n]*/, '')
      if (isEdge(behind ?? parent)) text.data = text.data.trimEnd()
    }
  }
}

/** A length in pixels from an attribute or a style; 0 for shares and none. */
const pixels = (text: string | null) => (/^\s*\d+(\.\d+)?(px)?\s*$/.test(text ?? '') ? Math.round(parseFloat(text!)) : 0)

/** Pictures shrink to the column with their ratio; known sizes keep their place until they load. */
function settleSize(media: HTMLElement) {
  const width = pixels(media.style.width) || pixels(media.getAttribute('width'))
  const height = pixels(media.style.height) || pixels(media.getAttribute('height'))
  media.style.height = ''
  media.removeAttribute('height')
  if (width && height) {
    media.setAttribute('width', String(width))
    media.setAttribute('height', String(height))
  } else if (media.localName === 'img') {
    media.dataset.unsized = ''
  }
}

/** Text of a shop's editor as nodes that are safe to show. Relative pictures belong to `domain`. */
export function cleanHtml(html: string, domain = ''): DocumentFragment {
  // Of a page made of frames nothing is left, not even an empty one.
  const content = purifier.sanitize(html, {
    ALLOWED_TAGS: words(tags),
    ALLOWED_ATTR: words(attributes),
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  }) ?? new DocumentFragment()
  dropSourceBreaks(content)
  for (const image of content.querySelectorAll('img')) {
    const address = image.getAttribute('src') ?? ''
    if (!address) {
      image.remove()
      continue
    }
    // Without the attribute its address would be read out.
    image.alt ||= ''
    image.loading = 'lazy'
    image.decoding = 'async'
    if (domain && isRelative(address) && !isWebAddress(address)) {
      image.src = `${domain.replace(/\/$/, '')}/${address.replace(/^\//, '')}`
    }
    settleSize(image)
  }
  for (const video of content.querySelectorAll('video')) {
    video.controls = true
    video.preload = 'metadata'
    video.setAttribute('playsinline', '')
    // Without a cover, iPhones show a frame only once the player has moved a little.
    const film = video.hasAttribute('src') ? video : video.querySelector('source')
    if (film?.src && !video.poster) film.src += '#t=0.01'
    settleSize(video)
  }
  return content
}

/** Text of a shop's editor where only its words fit. */
export function plainText(html: string): string {
  const content = cleanHtml(html)
  for (const end of content.querySelectorAll(lineEnds)) {
    end.before(' ')
    end.after(' ')
  }
  return content.textContent.trim()
}
