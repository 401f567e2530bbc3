/** From 0 up to 1. Nobody can foretell it, however many others they have seen: codes and prizes are drawn with it. */
export const chance = () => crypto.getRandomValues(new Uint32Array(1))[0]! / 2 ** 32

/** A code of so many digits that nobody guesses. */
export const digits = (count: number) => Array.from({ length: count }, () => Math.floor(chance() * 10)).join('')
