import { asset } from '@/core/base/site'
import { topPage } from '@/core/screens/stack'
import { defineStore } from './define'

interface LoadingOptions {
  type?: 'global' | 'toast'
  text?: string
  title?: string
  color?: string
  backgroundImage?: string
}

const PICTURE = asset('/static/image/loading.gif')

/** The loading overlay of the page frame. It belongs to the page that was on top when it was shown. */
export const useLoading = defineStore({
  state: () => ({
    type: 'global' as 'global' | 'toast',
    text: '',
    color: '#ffffff',
    backgroundImage: PICTURE,
    isShow: false,
    pageId: 0,
  }),
})

export function $showLoading({ type = 'global', text, title, color = '#ffffff', backgroundImage = PICTURE }: LoadingOptions = {}) {
  Object.assign(useLoading(), {
    type,
    text: text ?? title ?? '',
    color,
    backgroundImage,
    isShow: true,
    pageId: topPage.value?.id ?? 0,
  })
}

/** Hides the overlay; with a page's id only the one that this page has shown. */
export function $hideLoading(pageId?: number) {
  const loading = useLoading()
  if (pageId === undefined || pageId === loading.pageId) loading.isShow = false
}
