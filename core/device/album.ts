/** Saves a picture on the phone; false when it could not be fetched. */
export async function savePicture(address: string): Promise<boolean> {
  let picture: Blob
  try {
    const response = await fetch(address)
    if (!response.ok) return false
    picture = await response.blob()
  } catch {
    return false
  }
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = `${Date.now()}.${/^image\/(\w+)/.exec(picture.type)?.[1] ?? 'png'}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000)
  return true
}
