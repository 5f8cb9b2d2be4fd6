/*
 * Checks the rules for bank entries: which problem is reported first, how the two records are
 * filled, how long verification stays locked and how amounts are parsed.
 */
import { getEmptyAddress } from '@quorvex/wallet/core'
import {
  type BankEntry,
  bankProblem,
  createBankRecords,
  parseSmallDeposit,
  verifyLockMs,
} from './bankRecords'

/**
 * A complete entry that the cases below alter. The spaces around the name are there to test
 * trimming.
 */
const bank: BankEntry = {
  bankName: ' First Bank ',
  routing: '021000021',
  account: '123456789',
  kind: 'savings',
  address: { ...getEmptyAddress(), player_address_id: '7' },
  hasAgreed: true,
}

// Each case overrides part of the valid entry. Those with two faults pin the order: the name comes
// before the routing number, and the agreement before the address.
test.each<[Partial<BankEntry>, string | undefined]>([
  [{}, undefined],
  [{ bankName: ' ', routing: '' }, 'Bank name is required'],
  [{ routing: '123456789' }, 'Routing number is not valid'],
  [{ account: '123' }, 'Account number must be 4-17 digits'],
  [{ hasAgreed: false, address: undefined }, 'Please agree to the disclaimer'],
  [{ address: undefined }, 'Please select a billing address'],
])('a bank account with %j has the problem "%s"', (change, problem) => {
  expect(bankProblem({ ...bank, ...change })).toBe(problem)
})

test('a bank account is labelled with the bank’s name and its last four digits', () => {
  const [account, detail] = createBankRecords(bank)
  expect(account).toMatchObject({
    account_label: 'First Bank ****6789',
    default_billing_address_id: '7',
  })
  expect(detail).toMatchObject({
    bank_name: 'First Bank',
    account_type: 'savings',
    routing_number: '021000021',
    account_number: '123456789',
  })
})

test('the next verification attempt has to wait ten minutes after the last one, wherever it was made', () => {
  expect(verifyLockMs(1_000_000)).toBe(0)
  // 700,000 + 600,000 - 1,000,000 leaves 300,000 ms.
  expect(verifyLockMs(1_000_000, undefined, 700_000)).toBe(300_000)
  // NaN is ignored, so 900,000 counts and 500,000 ms remain.
  expect(verifyLockMs(1_000_000, 900_000, Number.NaN)).toBe(500_000)
  // Exactly ten minutes later the lock is over.
  expect(verifyLockMs(1_300_000, 700_000)).toBe(0)
})

test('the amount of a small deposit is parsed from the start of the text', () => {
  expect(['0.12', '0.12 dollars', '0', 'x'].map(parseSmallDeposit)).toEqual([
    0.12,
    0.12,
    undefined,
    undefined,
  ])
})
