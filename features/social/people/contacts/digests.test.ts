/*
 * Tests how contacts are normalised, deduplicated and hashed, with Node's SHA-256 in place of the
 * platform's.
 */
import { createHash } from 'node:crypto'
import { hashContacts, normalizeEmail, normalizePhone } from './digests'

// Jest moves this call above the imports and accepts mockDigest in it because of the "mock"
// prefix. The function is called only once a test hashes something, when the constant is already
// set.
jest.mock('@quorvex/platform/sha256', () => ({ sha256: async (text: string) => mockDigest(text) }))
const mockDigest = (text: string) => createHash('sha256').update(text).digest('hex')

test.each([
  ['(555) 555-0142', '15555550142'],
  ['1 555 555 0142', '15555550142'],
  ['+44 20 7946 0018', '442079460018'],
  ['555-0142', undefined],
  [undefined, undefined],
])('the phone number "%s" is normalised to %s', (written, number) => {
  expect(normalizePhone(written)).toBe(number)
})

test('e-mail addresses are normalised to lower case, and need an at sign', () => {
  expect(normalizeEmail(' Bea@Quorvex.example ')).toBe('bea@quorvex.example')
  expect(normalizeEmail('bea')).toBeUndefined()
})

// Both long numbers become 15555550142, "12" is too short, and the empty contact still counts.
test('a phone number in two contacts is hashed once, and both contacts are counted', async () => {
  const contacts = [
    { phones: ['555 555 0142', '12'], emails: [] },
    { phones: ['+1 (555) 555-0142'], emails: ['bea@quorvex.example'] },
    { phones: [], emails: [] },
  ]
  expect(await hashContacts(contacts)).toEqual({
    phones: [mockDigest('15555550142')],
    emails: [mockDigest('bea@quorvex.example')],
    considered: 3,
  })
})
