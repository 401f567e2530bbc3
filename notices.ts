import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** The price font is a part of this one: its digits, semi-bold. */
const FONT = '@fontsource/barlow'

function noticeOf(name: string) {
  const folder = `node_modules/${name}`
  const { version, license } = JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'))
  const texts = readdirSync(folder).filter((file) => /^(licen[cs]e|notice)/i.test(file))
  if (!texts.length) throw new Error(`${name} has no licence file to take along`)
  return [`${name} ${version} (${license})`, ...texts.map((file) => readFileSync(`${folder}/${file}`, 'utf8').trim())].join('\n\n')
}

/** Writes the notices of all libraries whose code the build holds into `licences.txt`, as their licences ask. */
export const notices = (): Plugin => ({
  name: 'notices',
  apply: 'build',
  generateBundle(_, bundle) {
    const modules = Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []))
    const names = modules.flatMap((id) => /.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(id)?.[1] ?? [])
    const source = [...new Set([...names, FONT])].sort().map(noticeOf).join(`\n\n${'-'.repeat(80)}\n\n`)
    this.emitFile({ type: 'asset', fileName: 'licences.txt', source })
  },
})
