/** Builds the app for browsers: `node scripts/build-web.mjs dist/web`. */
import { resolve } from 'node:path'
import { root, runAside, stop } from './tools.mjs'
import { vouchForApp } from './web/appLinks.mjs'
import { compileAhead } from './web/compileAhead.mjs'
import { partsNamed } from './web/files.mjs'
import { shrinkFonts } from './web/fonts.mjs'
import { preloadFirstPage } from './web/preload.mjs'
import { stageSharedParts } from './web/sharedParts.mjs'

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
const [firstPage, app] = await stageSharedParts(site, [
  await partsNamed(site, 'showFirstPage'),
  // The router asks for all layouts before it shows anything.
  [...(await partsNamed(site, 'routedApp')), ...(await partsNamed(site, '_layout'))],
])
await compileAhead(site, [firstPage])
await preloadFirstPage(site, [firstPage, app], fonts)
await vouchForApp(site, process.env.ANDROID_FINGERPRINTS)
