import { route, type Route } from './route'

export interface UploadedFile {
  id: number
  url: string
}

const file = route<unknown, UploadedFile>('upload/file')

export const upload = {
  /** Takes a file as a form's field "file". */
  file,
}

/** The same route for a picture as a data URL. */
export const pictureUpload = `${file}&name=base64` as Route<{ database: string }, UploadedFile>
