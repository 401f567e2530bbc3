/** A picture of the demo mall by its emoji, such as photo('🍊', 'bg=peach&w=750&h=350'). Words need `title=`. */
export function photo(emoji: string, look = '') {
  const code = emoji.codePointAt(0)!.toString(16)
  return `/demo-media/${code}.webp?${look}`
}
