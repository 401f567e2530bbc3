/** Names something that must be done only once, however often it is asked for. */
export const newToken = () => Array.from(crypto.getRandomValues(new Uint32Array(4)), (part) => part.toString(36)).join('')
