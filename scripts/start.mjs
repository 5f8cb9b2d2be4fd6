/** `npm start`: the whole product on this machine, from a fresh checkout. */
import {
  checkNode,
  choosePorts,
  installPackages,
  run,
  runUntilOneEnds,
  start,
  waitForServer,
} from './tools.mjs'

checkNode()
const { servicePort, appPort } = await choosePorts()
installPackages()
await run('node', ['scripts/build-web.mjs', 'dist/web'])
const service = start('tsx', ['service/main.ts'], { env: { PORT: servicePort } })
// Wait for the service, so that the app's URL is printed last.
await waitForServer(service, `http://localhost:${servicePort}`)
runUntilOneEnds([service, start('node', ['scripts/serve.mjs', 'dist/web', appPort])])
