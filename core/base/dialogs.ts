import { reactive } from 'vue'

export interface ToastOptions {
  title: string
  icon?: 'none' | 'success' | 'loading' | 'error'
  /** The address of a picture in place of the icon. */
  image?: string
  /** Milliseconds. */
  duration?: number
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  confirmColor?: string
  /** Asks for a line of text; the answer carries it as `content`. */
  editable?: boolean
  placeholderText?: string
}

export interface ModalAnswer {
  confirm: boolean
  /** "取消" was tapped. Neither holds when the phone's "back" or the end of its page closed the question. */
  cancel: boolean
  content: string
}

export interface ActionSheetOptions {
  itemList: string[]
  itemColor?: string
}

type Waiting<Options, Answer> = Options & { answer: (value: Answer) => void }

/** What the root draws above all pages. Modals wait in line, so that none is lost behind another. */
export const dialogs = reactive({
  toast: null as ToastOptions | null,
  loading: null as { title: string; mask: boolean } | null,
  barLoading: 0,
  modals: [] as Waiting<ModalOptions, ModalAnswer>[],
  sheet: null as Waiting<ActionSheetOptions, number> | null,
  /** For those who listen, in place of what others see at a glance. */
  heard: '',
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

function showToast(options: ToastOptions | string) {
  const toast = typeof options === 'string' ? { title: options } : options
  clearTimeout(toastTimer)
  if (!toast.title && !toast.icon) return
  dialogs.toast = toast
  toastTimer = setTimeout(hideToast, toast.duration ?? 2000)
}

function hideToast() {
  dialogs.toast = null
}

/** The loading indicator; with `mask` nothing can be tapped while it shows. */
function showLoading({ title = '加载中', mask = false }: { title?: string; mask?: boolean } = {}) {
  dialogs.loading = { title, mask }
}

function hideLoading() {
  dialogs.loading = null
}

/** Says something to those who listen. Nobody should come upon it later. */
export function announce(words: string) {
  dialogs.heard = words
  setTimeout(() => dialogs.heard === words && (dialogs.heard = ''), 2000)
}

/** Asks or tells; resolves with the answer. */
function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return new Promise((resolve) => dialogs.modals.push({ ...options, answer: resolve }))
}

/** Resolves with the index of the chosen line, or -1 when the sheet was closed. */
function showActionSheet(options: ActionSheetOptions): Promise<number> {
  dialogs.sheet?.answer(-1)
  return new Promise((resolve) => (dialogs.sheet = { ...options, answer: resolve }))
}

export const $tips = { showToast, hideToast, showLoading, hideLoading, showModal, showActionSheet }

/** "提示" with a question; true when it was confirmed. */
export async function confirm(content: string, options: Omit<ModalOptions, 'content'> = {}): Promise<boolean> {
  return (await showModal({ title: '提示', content, ...options })).confirm
}

/** "提示" with something that the visitor must have read. */
export const inform = async (content: string, confirmText?: string) =>
  void (await showModal({ title: '提示', content, showCancel: false, confirmText }))

/** The thin progress line at the top of the screen; each showing needs its hiding. */
export const showBarLoading = () => void dialogs.barLoading++
export const hideBarLoading = () => void (dialogs.barLoading = Math.max(0, dialogs.barLoading - 1))
