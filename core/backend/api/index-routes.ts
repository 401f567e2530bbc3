import type { MallConfig } from '@/core/records/mall'
import { route } from './route'

export const index = {
  config: route<unknown, MallConfig>('index/config'),
}
