/** Builds the app for browsers: `node scripts/build-web.mjs dist/web`. */
import { resolve } from 'node:path'
import { root, runAside, stop } from './tools.mjs'
import { vouchForApp } from './web/appLinks.mjs'
import { shrinkFonts } from './web/fonts.mjs'
import { preloadFirstPage } from './web/preload.mjs'
import { loadInStages } from './web/stages.mjs'

const [folder = 'dist/web'] = process.argv.slice(2)

console.log('Building for browsers …')
const args = ['export', '--platform', 'web', '--output-dir', folder]
const { isPassed, output } = await runAside('expo', args, { isUrgent: true })
if (!isPassed) {
  console.error(output)
  stop('The app could not be built.')
}
const site = resolve(root, folder)
const fonts = await shrinkFonts(site)
const firstScripts = await loadInStages(site)
await preloadFirstPage(site, firstScripts, fonts)
await vouchForApp(site, process.env.ANDROID_FINGERPRINTS)
