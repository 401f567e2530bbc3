import { defineStore } from 'pinia'
import { topPage } from '@/core/screens/stack'

interface LoadingOptions {
  type?: 'global' | 'toast'
  text?: string
  title?: string
  color?: string
  backgroundImage?: string
}

/** The loading overlay of the page frame. It belongs to the page that was on top when it was shown. */
export const useLoading = defineStore('loading', {
  state: () => ({
    type: 'global' as 'global' | 'toast',
    text: '',
    color: '#ffffff',
    backgroundImage: '/static/image/loading.gif',
    isShow: false,
    pageId: 0,
  }),
})

export function $showLoading({ type = 'global', text, title, color = '#ffffff', backgroundImage }: LoadingOptions = {}) {
  useLoading().$patch({
    type,
    text: text ?? title ?? '',
    color,
    backgroundImage: backgroundImage ?? '/static/image/loading.gif',
    isShow: true,
    pageId: topPage.value?.id ?? 0,
  })
}

/** Hides the overlay; with a page's id only the one that this page has shown. */
export function $hideLoading(pageId?: number) {
  const loading = useLoading()
  if (pageId === undefined || pageId === loading.pageId) loading.isShow = false
}
