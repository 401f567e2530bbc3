import { record } from './route'

export const defaults = {
  /** The page that a scanned code stands for: its path without the leading "/", and its query. */
  qrcode_parameter: record<
    { token: string },
    { detail: { path: string; data?: Record<string, string | number> } }
  >('default/qrcode-parameter'),
}
