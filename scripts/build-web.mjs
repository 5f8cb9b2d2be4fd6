/** Builds the app for browsers: `node scripts/build-web.mjs dist/web`. */
import { resolve } from 'node:path'
import { root, run } from './tools.mjs'
import { vouchForApp } from './web/appLinks.mjs'
import { shrinkFonts } from './web/fonts.mjs'
import { firstScripts, preloadFirstPage } from './web/preload.mjs'
import { parkSharedParts } from './web/sharedParts.mjs'

const [folder = 'dist/web'] = process.argv.slice(2)

await run('expo', ['export', '--platform', 'web', '--output-dir', folder], {
  failure: 'The app could not be built.',
})
const site = resolve(root, folder)
const fonts = await shrinkFonts(site)
// The gallery is a single page: all that it draws with stands in its entry.
const scripts = process.env.APP_ROOT ? [] : await firstScripts(site)
await parkSharedParts(
  site,
  address => /\/(entry|_layout)-/.test(address) || scripts.includes(address),
)
await preloadFirstPage(site, scripts, fonts)
await vouchForApp(site, process.env.ANDROID_FINGERPRINTS)
