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

/** Each function of a folder's files by itself. */
const functionsIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.tsx?$/.test(file) && !/\btest/.test(file))
    .flatMap(file => readFileSync(`${folder}/${file}`, 'utf8').split(/^(?:export )?function |^}/m))

test('whatever may cost money goes out where the gate’s pass is asked for', () => {
  const writes = functionsIn('api')
    .filter(text => /\b(markets|competitions)\s*\.(post|put|patch|del)\b/.test(text))
    .flatMap(text => /^\w+/.exec(text) ?? [])
  const aside = ['exchange', 'features', 'frame', 'shell', 'wallet']
    .flatMap(functionsIn)
    .filter(text => !ROADS.test(text))
    .join('\n')
  const found = writes.filter(name => new RegExp(`\\b${name}\\(`).test(aside))
  expect(new Set(found)).toEqual(new Set(COSTLESS))
})
