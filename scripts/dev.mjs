/** `npm run dev`: the same as `npm start`, with hot reload, for the browser and a phone. */
import { checkNode, choosePorts, installPackages, runTogether, start } from './tools.mjs'

checkNode()
const { servicePort, appPort } = await choosePorts()
installPackages()
runTogether([
  start('tsx', ['watch', 'service/main.ts'], { env: { PORT: servicePort } }),
  start('expo', ['start', '--port', appPort]),
])
