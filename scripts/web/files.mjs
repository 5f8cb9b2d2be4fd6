import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join, relative } from 'node:path'

/** Lists the URL paths of a site's files that have this ending, such as `.js`. */
export async function filesOf(site, ending) {
  const entries = await readdir(site, { recursive: true, withFileTypes: true })
  return entries
    .filter(entry => entry.isFile() && entry.name.endsWith(ending))
    .map(entry => `/${relative(site, join(entry.parentPath, entry.name))}`)
}

/** Lists the scripts that the bundler created for the modules with this file name. */
export async function partsNamed(site, module) {
  const parts = (await filesOf(site, '.js')).filter(address => address.includes(`/${module}-`))
  if (parts.length === 0) throw new Error(`The build has no part named ${module}.`)
  return parts
}

export async function rewrite(site, address, change) {
  const file = join(site, address)
  const before = await readFile(file, 'utf8')
  const after = change(before)
  if (after !== before) await writeFile(file, after)
}
