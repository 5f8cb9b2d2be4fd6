/** `npm run gallery`: every component of the design system on one page. */
import { checkNode, checkPort, installPackages, run, runUntilOneEnds, start } from './tools.mjs'

checkNode()
await checkPort(8082, 'the gallery')
installPackages()
await run('node', ['scripts/build-web.mjs', 'dist/gallery'], {
  env: { EXPO_PUBLIC_APP_ROOT: 'gallery/routes' },
})
runUntilOneEnds([start('node', ['scripts/serve.mjs', 'dist/gallery', '8082', 'The gallery'])])
