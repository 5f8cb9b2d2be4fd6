/*
 * Describes which answers count as whole. Each case sends JSON text through readJson and then
 * through one of the checks built below, and expects either the same record back or a
 * PartialAnswerError.
 */
import { ApiError, RefusedError } from './http'
import { readJson } from './readJson'
import { holds, holdsOne, lists, PartialAnswerError } from './whole'

type Profile = { player?: object; is_new?: boolean }
type Addresses = { addresses?: object[]; older?: object[] }

const player = holds<Profile>('player')
const both = holds<Profile>('player', 'is_new')
const anyRecord = holds<Profile>()
const either = holdsOne<{ player_limit?: object; limit?: object }>('player_limit', 'limit')
const addresses = lists<Addresses>('addresses', 'older')

// The last column tells whether the answer is expected to pass. A flag that is false counts as
// present, whereas null counts as absent for a needed record but as an empty list for a list.
test.each<[string, (answer: unknown) => unknown, string, boolean]>([
  ['nothing', anyRecord, 'null', false],
  ['a text', anyRecord, '"ok"', false],
  ['a record of which nothing is needed', anyRecord, '{}', true],
  ['an empty record', player, '{}', false],
  ['no more than a message', player, '{"message":"ok"}', false],
  ['a record that is null', player, '{"player":null}', false],
  ['one field of two', both, '{"player":{}}', false],
  ['a flag that is off', both, '{"player":{},"is_new":false}', true],
  ['the record by its other name', either, '{"limit":{}}', true],
  ['null by either name', either, '{"player_limit":null,"limit":null}', false],
  ['no list at all', addresses, '{"message":"ok"}', false],
  ['null for an empty list', addresses, '{"addresses":null}', true],
  ['one list of two', addresses, '{"older":[]}', true],
])('%s', (_case, check, text, isWhole) => {
  // Wrapped in a function so that toThrow can catch the error. Parsing comes first, as null fields
  // are undefined by the time the check sees them.
  const read = () => check(readJson(text))
  if (isWhole) expect(read()).toEqual(readJson(text))
  else expect(read).toThrow(PartialAnswerError)
})

test('an answer that isn’t whole is a failure, and no refusal', () => {
  const failure = new PartialAnswerError()
  expect(failure).toBeInstanceOf(ApiError)
  expect(failure).not.toBeInstanceOf(RefusedError)
})
