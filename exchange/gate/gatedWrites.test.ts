import { readdirSync, readFileSync } from 'node:fs'

/**
 * Requests to the markets and competitions services that cost nothing, and so need no `PaymentApproval` from
 * the money gate.
 */
const FREE_REQUESTS = [
  'bulkCancelOrdersV2',
  'cancelOrderV2',
  'cancelParlayV2',
  'declineH2HV2',
  'getPricesForHashes',
  'servePollQuestion',
  'validateParlayV2',
]

/** Calls to these hooks, which require a `PaymentApproval` for every write that costs money. */
const GATED_HOOKS = /\b(useContestWrite|useSendOrder)\b[^(]*\(\{/

/** Returns the source of each function in a folder, without the imports of its files. */
const functionsIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.tsx?$/.test(file) && !/\btest/.test(file))
    .map(file => readFileSync(`${folder}/${file}`, 'utf8').replace(/^import [^']*'.*'$/gm, ''))
    .flatMap(text => text.split(/^(?:export )?function |^}/m))

test('every request that may cost money is sent by a hook that requires the money gate’s approval', () => {
  const writes = functionsIn('api')
    .filter(text => /\b(markets|competitions)\s*\.(post|put|patch|del)(As)?\b/.test(text))
    .flatMap(text => /^\w+/.exec(text) ?? [])
  const ungatedCode = ['exchange', 'features', 'frame', 'shell', 'wallet']
    .flatMap(functionsIn)
    .filter(text => !GATED_HOOKS.test(text))
    .join('\n')
  // Also finds functions passed as values: `useWrite({ mutationFn: acceptH2HV2 })` sends the request too.
  const found = writes.filter(name => new RegExp(`\\b${name}(?=[(),;\\n]| [}:])`).test(ungatedCode))
  expect(new Set(found)).toEqual(new Set(FREE_REQUESTS))
})
