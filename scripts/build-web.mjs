/** Builds the app for browsers: `node scripts/build-web.mjs dist/web`. */
import { resolve } from 'node:path'
import { exitWithError, root, runInBackground } from './tools.mjs'
import { writeAppLinks } from './web/appLinks.mjs'
import { shrinkFonts } from './web/fonts.mjs'
import { preloadFirstPage } from './web/preload.mjs'
import { loadInStages } from './web/stages.mjs'

/**
 * `scripts/gallery.mjs` passes `dist/gallery` here, so that its build doesn't replace the app's in
 * `dist/web`.
 */
const [folder = 'dist/web'] = process.argv.slice(2)

console.log('Building for browsers …')
const args = ['export', '--platform', 'web', '--output-dir', folder]
const { isPassed, output } = await runInBackground('expo', args, { isUrgent: true })
// The output of the export is shown only if it fails.
if (!isPassed) {
  console.error(output)
  exitWithError('The app could not be built.')
}
/**
 * A relative folder counts from `root`, and an absolute one stays as it is.
 */
const site = resolve(root, folder)
const fonts = await shrinkFonts(site)
const firstScripts = await loadInStages(site)
// Needs the results of both steps above, so it can't run before them.
await preloadFirstPage(site, firstScripts, fonts)
await writeAppLinks(site, process.env.ANDROID_FINGERPRINTS)
