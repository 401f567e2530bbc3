import { createApp } from 'vue'
import { globalComponents, globals } from '@/core/start/globals'
import { startStack } from '@/core/screens/stack'
import '@/core/store/session'
import '@/core/styles/index.css'
import { followTheme } from '@/core/styles/theme'
import Gallery from './gallery.vue'

followTheme()
const app = createApp(Gallery)
Object.assign(app.config.globalProperties, globals)
for (const [tag, component] of Object.entries(globalComponents)) app.component(tag, component)
startStack()
app.mount('#app')
