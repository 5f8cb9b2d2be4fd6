/** `npm test`: every check, from a fresh checkout. */
import { checkNode, findChromium, installPackages, run } from './tools.mjs'

checkNode()
installPackages()
const CHROMIUM = findChromium()

await run('biome', ['ci', '--error-on-warnings'])
await run('tsc', ['--noEmit'])
await run('jest', [])
await run('playwright', ['test'], { env: { CHROMIUM } })
