import '@/core/styles/index.css'
import '@/core/ui/missing-pictures'
import { createApp } from 'vue'
import App from './app.vue'
import { globals, globalComponents } from './globals'
import { launch } from './launch'
import { keepRem } from './rem'
import { startStack } from '@/core/screens/stack'
import { followTheme } from '@/core/styles/theme'

followTheme()
keepRem()
const app = createApp(App)
Object.assign(app.config.globalProperties, globals)
for (const [tag, component] of Object.entries(globalComponents)) app.component(tag, component)

void launch().then((stays) => {
  if (!stays) return
  void startStack()
  app.mount('#app')
})
