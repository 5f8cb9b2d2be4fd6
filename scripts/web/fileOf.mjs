import { statSync } from 'node:fs'
import { join, sep } from 'node:path'

/** Where the bundler puts what only the page asks for. */
const PARTS = '/_expo/'

/**
 * The file of a site that an address asks for. Unknown addresses get the page, but for its own parts:
 * a page from before the last build may ask for one that is gone, and must hear of it.
 */
export function fileOf(site, url) {
  const page = url.startsWith(PARTS) ? undefined : join(site, 'index.html')
  try {
    const file = join(site, decodeURIComponent(url.split('?')[0]))
    // A folder beside the site may begin with its name.
    return file.startsWith(site + sep) && statSync(file).isFile() ? file : page
  } catch {
    return page
  }
}
