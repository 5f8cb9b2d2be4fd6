import { createHash } from 'node:crypto'
import { readFile, rm, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { filesOf, rewrite } from './files.mjs'

/** The scripts that the bundler has the page fetch. */
const NAMED = /<script src="([^"]*)" defer><\/script>/g

/**
 * The bundler puts whatever two parts of the app share into one file, and has the page wait for it. The
 * page needs none of it. So that file is cut into stages: the first parts and what they need become one file,
 * and so on; the rest comes before the first part that no stage names. Gives the addresses of the stages'
 * files.
 */
export async function stageSharedParts(site, stages) {
  const scripts = await filesOf(site, '.js')
  const common = scripts.find(address => address.includes('/__common-'))
  if (!common) throw new Error('The build has no file of shared parts.')

  const shared = new Map((await modulesIn(join(site, common))).map(module => [module.id, module]))
  const written = []
  for (const parts of stages) {
    const taken = []
    for (const address of parts) {
      taken.push(...(await modulesIn(join(site, address))))
      await rm(join(site, address))
    }
    const needed = taken.flatMap(({ uses }) => uses)
    while (needed.length > 0) {
      const id = needed.pop()
      const module = shared.get(id)
      if (!module) continue
      shared.delete(id)
      taken.push(module)
      needed.push(...module.uses)
    }
    written.push({ file: await write(site, parts[0], taken), parts })
  }
  written.push({ file: await write(site, common, [...shared.values()]), parts: [] })
  await rm(join(site, common))

  const page = await readFile(join(site, 'index.html'), 'utf8')
  const [runtime, app, ...others] = [...page.matchAll(NAMED)]
    .map(([, address]) => address)
    .filter(address => address !== common)
  if (!app || others.length > 0) throw new Error('The page names other scripts than expected.')
  const runtimeCode = await readFile(join(site, runtime), 'utf8')
  await rm(join(site, runtime))

  const loader = await readFile(new URL('sharedParts.js', import.meta.url), 'utf8')
  const script = loader.replace('%STAGES%', () => JSON.stringify(written)).replace('%APP%', app)
  const head =
    `<script>${script}</script><script>${runtimeCode}</script>` +
    `<link rel="preload" as="script" href="${app}">`
  await rewrite(site, '/index.html', page =>
    page.replace(NAMED, '').replace('</head>', () => `${head}</head>`),
  )
  return written.slice(0, -1).map(({ file }) => file)
}

/** Named after what it holds, so that a browser never takes an older file for it. */
async function write(site, beside, modules) {
  const code = modules.map(module => module.code).join('\n')
  const hash = createHash('md5').update(code).digest('hex')
  const address = beside.replace(/-[^-]*$/, `-${hash}.js`)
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
      if (!id) throw new Error(`A module of ${basename(file)} can't be read.`)
      const { paths, ...used } = JSON.parse(uses)
      return { id: Number(id), code: part, uses: Object.values(used) }
    })
}
