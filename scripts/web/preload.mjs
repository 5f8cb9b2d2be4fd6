import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { partsNamed, rewrite } from './files.mjs'

/** What "/" opens. The router asks for every layout before it shows anything, one after another. */
const FIRST_PAGE = './(tabs)/markets/index.tsx'
const LAYOUT = /"(\.\/[^"]*_layout\.tsx)":/g

/** Lets the page fetch at once what it would find out to need one round trip after another. */
export async function preloadFirstPage(site, scripts, fonts) {
  const links = [
    // Dark from the start on a dark device.
    '<meta name="color-scheme" content="light dark">',
    // After what the page itself begins with.
    ...scripts.map(
      address => `<link rel="preload" as="script" href="${address}" fetchpriority="low">`,
    ),
    ...fonts.map(address => `<link rel="preload" as="font" href="${address}" crossorigin>`),
  ]
  await rewrite(site, '/index.html', page => page.replace('</head>', `${links.join('')}</head>`))
}

/**
 * What the app starts with, after the script that the page itself names.
 * The bundler's table of routes names each one's module, and its table of parts that one's file.
 */
export async function appParts(site) {
  const [app] = await partsNamed(site, 'routedApp')
  // The gallery opens on another page.
  if (process.env.EXPO_PUBLIC_APP_ROOT) return [app]
  const code = await readFile(join(site, app), 'utf8')
  const layouts = new Set([...code.matchAll(LAYOUT)].map(([, route]) => route))
  const parts = [...layouts, FIRST_PAGE].flatMap(route => {
    const start = code.indexOf(`"${route}":`)
    const [, place] = /\(d\[(\d+)\],d\.paths\)/.exec(code.slice(start, start + 100)) ?? []
    const [, table] = /,(\{"0":[^{}]*"paths":\{[^{}]*\}\})\)/.exec(code.slice(start)) ?? []
    const modules = start >= 0 && place && table ? JSON.parse(table) : { paths: {} }
    const scripts = modules.paths[modules[place]]
    // Without them the first page would come late, and nobody would know why.
    if (!scripts) throw new Error(`The scripts of ${route} were not found in ${app}.`)
    return scripts
  })
  return [app, ...parts]
}
