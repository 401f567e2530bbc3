import { defineStore } from 'pinia'

/** Whether the hint shows that points to the browser's own share menu. */
export const useShare = defineStore('share', { state: () => ({ status: false }) })
