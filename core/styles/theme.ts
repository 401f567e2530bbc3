import { watchEffect } from 'vue'
import type { Theme } from '@/core/records/mall'
import { useMallConfig } from '@/core/store/mall-config'

/**
 * A theme's colours as style variables under the record's own names: `var(--theme-color)`, `var(--theme-background)`.
 * A component that is handed a theme of its own binds them to its root; its styles then need to know nothing of it.
 */
export const themeStyle = (theme?: Partial<Theme>): Record<string, string> =>
  Object.fromEntries(Object.entries(theme ?? {}).map(([name, colour]) => [`--theme-${name}`, colour ?? '']))

/** The same for components that also take a gift theme, which is the name of a class. */
export const themed = (theme?: Partial<Theme> | string) => (typeof theme === 'string' ? { class: theme } : { style: themeStyle(theme) })

/** Gives all style sheets the mall's theme. */
export function followTheme() {
  const mallConfig = useMallConfig()
  watchEffect(() => {
    for (const [name, colour] of Object.entries(themeStyle(mallConfig.getTheme))) document.documentElement.style.setProperty(name, colour)
  })
}
