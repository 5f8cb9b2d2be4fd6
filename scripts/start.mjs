/** `npm start`: the whole product on this machine, from a fresh checkout. */
import {
  checkNode,
  checkPort,
  installPackages,
  run,
  runTogether,
  start,
  untilAnswers,
} from './tools.mjs'

checkNode()
await checkPort(4000, 'the local service')
await checkPort(8081, 'the app')
installPackages()
await run('node', ['scripts/build-web.mjs', 'dist/web'])
// The app is built for this port; many shells have a PORT of their own.
const service = start('tsx', ['service/main.ts'], { env: { PORT: '4000' } })
// The app's address is told last.
await untilAnswers(service, 'http://localhost:4000')
runTogether([service, start('node', ['scripts/serve.mjs', 'dist/web', '8081'])])
