import { defineStore } from './define'

/** Whether the hint shows that points to the browser's own share menu. */
export const useShare = defineStore({ state: () => ({ status: false }) })
