/** `npm run dev`: the same as `npm start`, with hot reload, for the browser and a phone. */
import { checkNode, checkPort, installPackages, runTogether, start } from './tools.mjs'

checkNode()
await checkPort(4000, 'the local service')
await checkPort(8081, 'the app')
installPackages()
runTogether([
  start('tsx', ['watch', 'service/main.ts']),
  start('expo', ['start', '--port', '8081']),
])
