import type { ListPage } from '@/core/records/list'
import type { VideoItem } from '@/core/records/video'
import { route } from './route'

export const video = {
  list: route<{ page?: number }, ListPage<VideoItem>>('video/list'),
}
