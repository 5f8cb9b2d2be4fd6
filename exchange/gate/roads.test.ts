import { readdirSync, readFileSync } from 'node:fs'

/** What the services that take money are asked without the gate's pass, because it costs nothing. */
const COSTLESS = [
  'bulkCancelOrdersV2',
  'cancelOrderV2',
  'cancelParlayV2',
  'declineH2HV2',
  'getPricesForHashes',
  'servePollQuestion',
  'validateParlayV2',
]

/** Here every write says what it costs, and shows the pass for it. */
const ROADS = /\b(useContestWrite|useSendOrder)\b[^(]*\(\{/

/** Each function of a folder's files by itself, without what the files import. */
const functionsIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.tsx?$/.test(file) && !/\btest/.test(file))
    .map(file => readFileSync(`${folder}/${file}`, 'utf8').replace(/^import [^']*'.*'$/gm, ''))
    .flatMap(text => text.split(/^(?:export )?function |^}/m))

test('whatever may cost money goes out where the gate’s pass is asked for', () => {
  const writes = functionsIn('api')
    .filter(text => /\b(markets|competitions)\s*\.(post|put|patch|del)\b/.test(text))
    .flatMap(text => /^\w+/.exec(text) ?? [])
  const aside = ['exchange', 'features', 'frame', 'shell', 'wallet']
    .flatMap(functionsIn)
    .filter(text => !ROADS.test(text))
    .join('\n')
  // Called there, or handed on: `useWrite({ mutationFn: acceptH2HV2 })` sends it too.
  const found = writes.filter(name => new RegExp(`\\b${name}(?=[(),;\\n]| [}:])`).test(aside))
  expect(new Set(found)).toEqual(new Set(COSTLESS))
})
