/** "hide": the gesture goes back and reports its progress; "none": the phone ignores it. */
export type SwipeMode = 'hide' | 'none'

export interface WebviewStyle {
  top: string
  bottom: string
  swipe: SwipeMode
}

export interface Webview {
  show(): void
  setStyle(style: Partial<WebviewStyle>): void
  /** Asks whether there is a page to go back to. The phone calls `answer` later, in its own time. */
  canBack(answer: (can: boolean) => void): void
  back(): void
  /** How far the side swipe has come, up to 100 when it is complete. */
  onSwipe(run: (progress: number) => void): void
}

/** What the shell needs of the phone. The phone project that takes the shell in provides it. */
export interface PhoneBridge {
  /** Runs once the phone is ready, at once when it already is. */
  whenReady(run: () => void): void
  createWebview(address: string, id: string, style: WebviewStyle): Webview
  onBackKey(run: () => void): void
  toast(text: string): void
  quit(): void
}
