/*
 * Feeds input to the schemas through `compileValidator`, so that dropping fields, checking and
 * decoding are tested together. `read` reduces the result to one value or one message. The table
 * tests one schema per row as a field named x, and the last test covers the body as a whole.
 */
import { Refusal } from '@quorvex/service/world'
import type { TSchema } from 'typebox'
import {
  Anything,
  Cents,
  compileValidator,
  ExactText,
  Flag,
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Offset,
  OneOf,
  Optional,
  PageSize,
  Password,
  RecordOf,
  Text,
  Time,
} from './schemas'

/** Returns what a route would get, or the message with which the input is refused. */
function read(schema: TSchema, sent: unknown): unknown {
  // `compileValidator` uses only `schema`.
  const reader = compileValidator({ schema, method: 'POST', url: '/', httpPart: 'body' })
  const result = reader(sent)
  if (typeof result !== 'object' || !result) throw new Error('A value or an error is expected')
  // Only a refusal becomes text. Another error is returned inside the result object, so it can't
  // pass for an expected message.
  if ('error' in result && result.error instanceof Refusal) return result.error.message
  return 'value' in result ? result.value : result
}

// Each row has a title, a schema, the input and the expected value or message. Blank text is
// dropped before the check, hence "is required", while an empty password is kept and fails on its
// length. Cents are rounded because 0.29 * 100 gives 28.999999999999996. The error path of the
// nested field is /x/0/y: the index is skipped and y replaces x as the name. Null in a list isn't
// dropped, so the message joins the list's name with the item's error text.
test.each([
  ['an id can be sent as a number', Id, 12, '12'],
  ['a string is trimmed', Text(), ' a ', 'a'],
  ['a string that is too long is refused', Text(2), 'abc', 'X must be at most 2 characters.'],
  ['a blank string is refused', Text(), '  ', 'X is required.'],
  ['an exact string can be empty', ExactText(), '', ''],
  ['a password keeps its blanks', Password, '  ', '  '],
  ['an empty password is refused', Password, '', 'X must be 1 to 200 characters.'],
  ['a number can be sent as a string', Numeric, ' 0.5 ', 0.5],
  ['an infinite number is refused', Numeric, Number.POSITIVE_INFINITY, 'X must be a number.'],
  ['NaN is refused as a number', Numeric, 'NaN', 'X must be a number.'],
  [
    'a huge string is refused as a number',
    Numeric,
    `${'1'.repeat(250_000)}x`,
    'X must be a number.',
  ],
  ['a negative offset counts as 0', Offset, '-3', 0],
  ['a page size is capped at its maximum', PageSize(20), 1_000, 20],
  ['dollars are converted to cents', Cents, 0.29, 29],
  ['a negative amount of money is refused', Cents, -1, 'X must be an amount of money.'],
  ['a time is converted to milliseconds', Time, '1970-01-01T00:00:01Z', 1_000],
  ['an invalid time is refused', Time, 'soon', 'X must be a time.'],
  ['a boolean is accepted', Flag, false, false],
  ['a boolean can be sent as a string', Flag, 'false', false],
  ['a number is refused as a boolean', Flag, 1, 'X must be true or false.'],
  ['one of the allowed words is accepted', OneOf('buy', 'sell'), 'sell', 'sell'],
  ['any other word is refused', OneOf('buy', 'sell'), 'hold', 'X must be one of: buy, sell.'],
  [
    'an array of words is refused',
    OneOf('buy', 'sell'),
    ['buy', 'buy'],
    'X must be one of: buy, sell.',
  ],
  ['every item of a list is converted', List(Id), [1, '2'], ['1', '2']],
  ['a list that is too long is refused', List(Id, 1), [1, 2], 'X must be a list of at most 1.'],
  ['a list that contains null is refused', List(Id), [null], 'X must be an id.'],
  ['joined ids are split, and empty ones left out', JoinedIds, '1,,2', ['1', '2']],
  ['a field for any value keeps it unchanged', Anything, { a: null }, { a: null }],
  ['an undeclared field is left out', fields({ y: Cents }), { y: '1.5', z: 1 }, { y: 150 }],
  ['a missing field is refused', fields({ y: Cents }), { y: null }, 'Y is required.'],
  [
    'an invalid nested field is named in the message',
    List(fields({ y: Cents })),
    [{ y: 'a' }],
    'Y must be an amount of money.',
  ],
  ['the values of an object with free keys are converted', RecordOf(Numeric), { a: '1' }, { a: 1 }],
  ['an entry with a line break in its key is left out', RecordOf(Numeric), { 'a\nb': {} }, {}],
  [
    'an object with too many free keys is refused',
    RecordOf(Numeric, 1),
    { a: 1, b: 2 },
    'X must be an object of at most 1 entries.',
  ],
])('%s', (_what, schema, sent, expected) => {
  // Text that starts with "X " or "Y " is taken as a message, so no row can expect such text as a
  // value. Messages that name another field need a wider pattern.
  const refused = typeof expected === 'string' && /^[XY] /.test(expected)
  expect(read(fields({ x: schema }), { x: sent })).toEqual(refused ? expected : { x: expected })
})

test('fields that are undeclared or have no value are left out, and only an object can be a body', () => {
  const schema = fields({ x: Optional(Text()) })
  // A missing body counts as an empty object, and null and blank fields are dropped before the
  // check, so the text's pattern never sees them.
  for (const sent of [undefined, null, {}, { x: null }, { x: ' ' }, { z: 1 }]) {
    expect(read(schema, sent)).toEqual({})
  }
  // The error is at the root, so its path is empty and there is no field to name.
  for (const sent of [[], 'text', 5]) {
    expect(read(schema, sent)).toBe('A JSON object is expected')
  }
})
