/** Builds the app for browsers: `node scripts/build-web.mjs dist/web`. */
import { run } from './tools.mjs'

const [folder = 'dist/web'] = process.argv.slice(2)

await run('expo', ['export', '--platform', 'web', '--output-dir', folder], {
  failure: 'The app could not be built.',
})
