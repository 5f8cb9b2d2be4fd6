/**
 * Runs a command of an installed package, and installs missing packages first: `node scripts/run.mjs expo
 * export`.
 */
import { checkNode, installPackages, run } from './tools.mjs'

for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit())

checkNode()
installPackages()
const [command, ...args] = process.argv.slice(2)
await run(command, args)
