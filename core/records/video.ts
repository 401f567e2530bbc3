/** An entry of the mall's videos. */
export interface VideoItem {
  id: number
  /** The cover. */
  pic_url: string
  url: string
  title: string
  content: string
  /** When it was put up, as ready text. */
  time: string
}
