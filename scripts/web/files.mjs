import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join, relative } from 'node:path'

/** Lists the URL paths of a site's files that have this ending, such as `.js`. */
export async function listFiles(site, extension) {
  const entries = await readdir(site, { recursive: true, withFileTypes: true })
  return entries
    .filter(entry => entry.isFile() && entry.name.endsWith(extension))
    .map(entry => `/${relative(site, join(entry.parentPath, entry.name))}`)
}

/** Lists the scripts that the bundler created for the modules with this file name. */
export async function scriptsOfModule(site, module) {
  const scripts = (await listFiles(site, '.js')).filter(url => url.includes(`/${module}-`))
  if (scripts.length === 0) throw new Error(`The build has no part named ${module}.`)
  return scripts
}

export async function rewrite(site, url, change) {
  const file = join(site, url)
  const before = await readFile(file, 'utf8')
  const after = change(before)
  if (after !== before) await writeFile(file, after)
}
