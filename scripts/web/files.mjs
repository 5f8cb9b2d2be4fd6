import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join, relative } from 'node:path'

/** All files of a site with that ending, by their address. */
export async function filesOf(site, ending) {
  const entries = await readdir(site, { recursive: true, withFileTypes: true })
  return entries
    .filter(entry => entry.isFile() && entry.name.endsWith(ending))
    .map(entry => `/${relative(site, join(entry.parentPath, entry.name))}`)
}

/** The scripts that the bundler named after a module. */
export async function partsNamed(site, module) {
  const parts = (await filesOf(site, '.js')).filter(address => address.includes(`/${module}-`))
  if (parts.length === 0) throw new Error(`The build has no part named ${module}.`)
  return parts
}

/** Rewrites a text file of a site, if that changes anything. */
export async function rewrite(site, address, change) {
  const file = join(site, address)
  const before = await readFile(file, 'utf8')
  const after = change(before)
  if (after !== before) await writeFile(file, after)
}
