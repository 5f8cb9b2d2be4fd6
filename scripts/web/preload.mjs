import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { filesOf, rewrite } from './files.mjs'

/** What "/" opens. The router asks for every layout before it shows anything, one after another. */
const FIRST_PAGE = './(tabs)/markets/index.tsx'
const LAYOUT = /"(\.\/[^"]*_layout\.tsx)":/g

/** Lets the page fetch at once what it would find out to need one round trip after another. */
export async function preloadFirstPage(site, scripts, fonts) {
  const links = [
    ...scripts.map(address => `<link rel="preload" as="script" href="${address}">`),
    ...fonts.map(address => `<link rel="preload" as="font" href="${address}" crossorigin>`),
  ]
  await rewrite(site, '/index.html', page => page.replace('</head>', `${links.join('')}</head>`))
}

/**
 * What the first page draws with, beside what the page itself names.
 * The bundler's table of routes names each one's module, and its table of parts that one's file.
 */
export async function firstScripts(site) {
  const [entry] = (await filesOf(site, '.js')).filter(address => /\/entry-/.test(address))
  if (!entry) throw new Error('The build has no entry script.')
  const code = await readFile(join(site, entry), 'utf8')
  const layouts = new Set([...code.matchAll(LAYOUT)].map(([, route]) => route))
  return [...layouts, FIRST_PAGE].flatMap(route => {
    const start = code.indexOf(`"${route}":`)
    const [, place] = /\(d\[(\d+)\],d\.paths\)/.exec(code.slice(start, start + 100)) ?? []
    const [, table] = /,(\{"0":[^{}]*"paths":\{[^{}]*\}\})\)/.exec(code.slice(start)) ?? []
    const modules = start >= 0 && place && table ? JSON.parse(table) : { paths: {} }
    const scripts = modules.paths[modules[place]]
    // Without them the first page would come late, and nobody would know why.
    if (!scripts) throw new Error(`The scripts of ${route} were not found in ${entry}.`)
    return scripts
  })
}
