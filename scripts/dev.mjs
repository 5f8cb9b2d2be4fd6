/** `npm run dev`: the same as `npm start`, with hot reload, for the browser and a phone. */
import { checkNode, checkPort, installPackages, runTogether, start } from './tools.mjs'

checkNode()
await checkPort(4000, 'the local service')
await checkPort(8081, 'the app')
installPackages()
runTogether([
  // The app asks on this port; many shells have a PORT of their own.
  start('tsx', ['watch', 'service/main.ts'], { env: { PORT: '4000' } }),
  start('expo', ['start', '--port', '8081']),
])
