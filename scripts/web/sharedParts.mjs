import { createHash } from 'node:crypto'
import { readFile, rm, writeFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { stop } from '../tools.mjs'
import { filesOf, rewrite } from './files.mjs'

/**
 * The bundler puts whatever two parts of the app share into one file, and has the first page wait for
 * it. Most of it only serves parts that come later: that goes into a file of its own, which comes
 * before the first of them.
 */
export async function parkSharedParts(site, isFirst) {
  const scripts = await filesOf(site, '.js')
  const shared = scripts.find(address => address.includes('/__common-'))
  if (!shared) stop('The build has no file of shared parts: has the bundler changed?')

  const modules = new Map()
  const needed = []
  const first = scripts.filter(isFirst)
  for (const address of [shared, ...first]) {
    for (const module of await modulesIn(join(site, address))) {
      modules.set(module.id, { ...module, address })
      if (address !== shared) needed.push(module.id)
    }
  }
  const reached = new Set()
  while (needed.length > 0) {
    const id = needed.pop()
    if (reached.has(id)) continue
    reached.add(id)
    needed.push(...(modules.get(id)?.uses ?? []))
  }

  const modulesOf = isWanted =>
    [...modules.values()].filter(({ address, id }) => address === shared && isWanted(id))
  const now = await write(
    site,
    shared,
    modulesOf(id => reached.has(id)),
  )
  const later = await write(
    site,
    shared,
    modulesOf(id => !reached.has(id)),
  )
  await rm(join(site, shared))

  const guard = await readFile(new URL('sharedParts.js', import.meta.url), 'utf8')
  const script = guard
    .replace('%LATER%', later)
    .replace('%FIRST%', first.map(part => basename(part)).join(' '))
  await rewrite(site, '/index.html', page =>
    page.replace(shared, now).replace('</head>', () => `<script>${script}</script></head>`),
  )
}

/** Named after what it holds, so that a browser never takes an older file for it. */
async function write(site, beside, modules) {
  const code = modules.map(module => module.code).join('\n')
  const hash = createHash('md5').update(code).digest('hex')
  const address = `${dirname(beside)}/__shared-${hash}.js`
  await writeFile(join(site, address), code)
  return address
}

/** One line of code each, which ends with the module's number and those of the modules it uses. */
async function modulesIn(file) {
  const code = (await readFile(file, 'utf8')).replace(/\n\/\/# [\s\S]*$/, '')
  return code
    .split(/\n(?=__d\()/)
    .filter(part => part.startsWith('__d('))
    .map(part => {
      const [, id, uses] =
        /,(\d+),(\[[^\]]*\]|\{[\s\S]*\})\);?(?:\n__r\([\s\S]*)?$/.exec(part) ?? []
      if (!id) stop(`A module of ${basename(file)} can't be read: has the bundler changed?`)
      const { paths, ...used } = JSON.parse(uses)
      return { id: Number(id), code: part, uses: Object.values(used) }
    })
}
