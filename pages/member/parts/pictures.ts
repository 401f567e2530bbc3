const files = import.meta.glob<string>('../image/*.svg', { eager: true, import: 'default', query: '?url' })

/** The pictures of the membership pages, by name. */
export const memberPictures: Record<string, string> = Object.fromEntries(
  Object.entries(files).map(([file, address]) => [file.replace(/^.*\/|\.svg$/g, ''), address]),
)
