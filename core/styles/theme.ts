import { watchEffect } from 'vue'
import { useMallConfig } from '@/core/store/mall-config'

/** Gives style sheets the theme's colours under the record's own names: `var(--theme-color)`, `var(--theme-background)`. */
export function followTheme() {
  const mallConfig = useMallConfig()
  watchEffect(() => {
    for (const [name, colour] of Object.entries(mallConfig.getTheme)) {
      document.documentElement.style.setProperty(`--theme-${name}`, colour ?? '')
    }
  })
}
