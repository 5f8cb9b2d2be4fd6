import { Refusal } from '@quorvex/service/world'
import type { TSchema } from 'typebox'
import {
  Anything,
  Cents,
  Entries,
  ExactText,
  Flag,
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Offset,
  Optional,
  PageSize,
  Password,
  readDeclared,
  Text,
  Time,
  Word,
} from './schemas'

/** Returns what a route would get, or the message with which the input is refused. */
function read(schema: TSchema, sent: unknown): unknown {
  const reader = readDeclared({ schema, method: 'POST', url: '/', httpPart: 'body' })
  const result = reader(sent)
  if (typeof result !== 'object' || !result) throw new Error('A value or an error is expected')
  if ('error' in result && result.error instanceof Refusal) return result.error.message
  return 'value' in result ? result.value : result
}

test.each([
  ['a number for an id', Id, 12, '12'],
  ['a text with blanks around it', Text(), ' a ', 'a'],
  ['a text that is too long', Text(2), 'abc', 'X must be at most 2 characters.'],
  ['a text without anything in it', Text(), '  ', 'X is required.'],
  ['a text to clear another', ExactText(), '', ''],
  ['a password of blanks', Password, '  ', '  '],
  ['no password', Password, '', 'X must be 1 to 200 characters.'],
  ['a written number', Numeric, ' 0.5 ', 0.5],
  ['a number beyond all numbers', Numeric, Number.POSITIVE_INFINITY, 'X must be a number.'],
  ['a word for a number', Numeric, 'NaN', 'X must be a number.'],
  ['a mile of digits', Numeric, `${'1'.repeat(250_000)}x`, 'X must be a number.'],
  ['a place before the first', Offset, '-3', 0],
  ['a page beyond the largest', PageSize(20), 1_000, 20],
  ['dollars', Cents, 0.29, 29],
  ['dollars below zero', Cents, -1, 'X must be an amount of money.'],
  ['a moment', Time, '1970-01-01T00:00:01Z', 1_000],
  ['no moment', Time, 'soon', 'X must be a time.'],
  ['a flag', Flag, false, false],
  ['a flag of a query', Flag, 'false', false],
  ['a number for a flag', Flag, 1, 'X must be true or false.'],
  ['a word', Word('buy', 'sell'), 'sell', 'sell'],
  ['another word', Word('buy', 'sell'), 'hold', 'X must be one of: buy, sell.'],
  ['a word given twice', Word('buy', 'sell'), ['buy', 'buy'], 'X must be one of: buy, sell.'],
  ['a list', List(Id), [1, '2'], ['1', '2']],
  ['a list that is too long', List(Id, 1), [1, 2], 'X must be a list of at most 1.'],
  ['a list with a hole', List(Id), [null], 'X must be an id.'],
  ['joined ids', JoinedIds, '1,,2', ['1', '2']],
  ['anything', Anything, { a: null }, { a: null }],
  ['a record', fields({ y: Cents }), { y: '1.5', z: 1 }, { y: 150 }],
  ['a record without its field', fields({ y: Cents }), { y: null }, 'Y is required.'],
  [
    'a wrong field deep down',
    List(fields({ y: Cents })),
    [{ y: 'a' }],
    'Y must be an amount of money.',
  ],
  ['entries', Entries(Numeric), { a: '1' }, { a: 1 }],
  ['an entry with an odd key', Entries(Numeric), { 'a\nb': {} }, {}],
  [
    'too many entries',
    Entries(Numeric, 1),
    { a: 1, b: 2 },
    'X must be an object of at most 1 entries.',
  ],
])('%s', (_what, piece, sent, expected) => {
  const refused = typeof expected === 'string' && /^[XY] /.test(expected)
  expect(read(fields({ x: piece }), { x: sent })).toEqual(refused ? expected : { x: expected })
})

test('what is not declared, or has no value, is not there', () => {
  const schema = fields({ x: Optional(Text()) })
  for (const sent of [undefined, null, {}, { x: null }, { x: ' ' }, { z: 1 }]) {
    expect(read(schema, sent)).toEqual({})
  }
  for (const sent of [[], 'text', 5]) {
    expect(read(schema, sent)).toBe('A JSON object is expected')
  }
})
