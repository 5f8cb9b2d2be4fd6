import { statSync } from 'node:fs'
import { join, sep } from 'node:path'

/** The file of a site that an address asks for. Unknown addresses get the page. */
export function fileOf(site, url) {
  const page = join(site, 'index.html')
  try {
    const file = join(site, decodeURIComponent(url.split('?')[0]))
    // A folder beside the site may begin with its name.
    return file.startsWith(site + sep) && statSync(file).isFile() ? file : page
  } catch {
    return page
  }
}
