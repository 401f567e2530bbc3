/** A small drawing as an address of its own; `content` begins with the root's attributes. */
export const svg = (content: string) => `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" ${content}</svg>`)}`
