import { createHash } from 'node:crypto'
import { readFile, rm, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { listFiles, rewrite } from './files.mjs'

/** The `<script>` elements that the bundler writes into `index.html`. */
const SCRIPT_ELEMENTS = /<script src="([^"]*)" defer><\/script>/g

/**
 * Splits the app's shared code into stages, so that the first page doesn't have to wait for all of it. The
 * bundler puts the code that several parts of the app share into a single file. This function writes one
 * file for each stage instead. It contains the stage's scripts, as listed in `stages`, and the shared
 * modules that they need, except those in earlier stages. A last file contains all other shared modules.
 * Returns the URL paths of the stages' files.
 */
export async function splitIntoStages(site, stages) {
  const scripts = await listFiles(site, '.js')
  const common = scripts.find(url => url.includes('/__common-'))
  if (!common) throw new Error('The build has no file of shared parts.')

  const shared = new Map((await readModules(join(site, common))).map(module => [module.id, module]))
  const stageFiles = []
  for (const parts of stages) {
    const modules = []
    for (const url of parts) {
      modules.push(...(await readModules(join(site, url))))
      await rm(join(site, url))
    }
    const neededIds = modules.flatMap(({ uses }) => uses)
    while (neededIds.length > 0) {
      const id = neededIds.pop()
      const module = shared.get(id)
      if (!module) continue
      shared.delete(id)
      modules.push(module)
      neededIds.push(...module.uses)
    }
    stageFiles.push({ file: await writeStage(site, parts[0], modules), parts })
  }
  stageFiles.push({ file: await writeStage(site, common, [...shared.values()]), parts: [] })
  await rm(join(site, common))

  const page = await readFile(join(site, 'index.html'), 'utf8')
  const [runtime, app, ...others] = [...page.matchAll(SCRIPT_ELEMENTS)]
    .map(([, url]) => url)
    .filter(url => url !== common)
  if (!app || others.length > 0) throw new Error('The page names other scripts than expected.')
  const runtimeCode = await readFile(join(site, runtime), 'utf8')
  await rm(join(site, runtime))

  const loader = await readFile(new URL('stageLoader.js', import.meta.url), 'utf8')
  const script = loader.replace('%STAGES%', () => JSON.stringify(stageFiles)).replace('%APP%', app)
  const head =
    `<script>${script}</script><script>${runtimeCode}</script>` +
    `<link rel="preload" as="script" href="${app}">`
  await rewrite(site, '/index.html', page =>
    page.replace(SCRIPT_ELEMENTS, '').replace('</head>', () => `${head}</head>`),
  )
  return stageFiles.slice(0, -1).map(({ file }) => file)
}

/** Puts a hash of the content into the file's name, so that browsers never use an outdated cached file. */
async function writeStage(site, originalUrl, modules) {
  const code = modules.map(module => module.code).join('\n')
  const hash = createHash('md5').update(code).digest('hex')
  const url = originalUrl.replace(/-[^-]*$/, `-${hash}.js`)
  await writeFile(join(site, url), code)
  return url
}

/**
 * Reads the modules from a script of the bundler. Each is a call of `__d` that ends with the module's id and
 * the ids of the modules that it imports.
 */
async function readModules(file) {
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
