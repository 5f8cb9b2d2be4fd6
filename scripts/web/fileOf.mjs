import { statSync } from 'node:fs'
import { join, sep } from 'node:path'

/** The folder for the scripts and other files that the bundler generates. */
const BUNDLER_FILES = '/_expo/'

/**
 * Returns the file to send for a URL. A URL without a file is a page of the app, so it gets `index.html`. A
 * missing file of the bundler gets undefined instead: a browser tab from before the latest build has to
 * notice that its scripts are gone.
 */
export function fileOf(site, url) {
  const page = url.startsWith(BUNDLER_FILES) ? undefined : join(site, 'index.html')
  try {
    const file = join(site, decodeURIComponent(url.split('?')[0]))
    // With the separator, because the name of another folder may start the same, such as `web-old`.
    return file.startsWith(site + sep) && statSync(file).isFile() ? file : page
  } catch {
    return page
  }
}
