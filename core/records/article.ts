/**
 * Shapes an article twice: as id and title alone, and extended with its content.
 */
export interface ArticleLine {
  id: number
  title: string
}

export interface Article extends ArticleLine {
  /** Rich text. */
  content: string
}
