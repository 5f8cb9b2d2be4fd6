/** `npm run dev`: the same as `npm start`, with hot reload, for the browser and a phone. */
import { checkNode, choosePorts, installPackages, runUntilOneEnds, start } from './tools.mjs'

checkNode()
const { servicePort, appPort } = await choosePorts()
installPackages()
runUntilOneEnds([
  start('tsx', ['watch', 'service/main.ts'], { env: { PORT: servicePort } }),
  start('expo', ['start', '--port', appPort]),
])
