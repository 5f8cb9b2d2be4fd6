import type { AchDetail, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { parseLeadingAmount } from '@quorvex/exchange/money'
import {
  getEmptyACHAccount,
  getEmptyACHDetail,
  validateAccountNumber,
  validateRoutingNumber,
} from '@quorvex/wallet/core'

export type BankEntry = {
  bankName: string
  routing: string
  account: string
  kind: AchDetail['account_type']
  address?: PlayerAddress
  hasAgreed: boolean
}

/** Returns the first reason why the bank account can't be added yet. */
export function bankProblem(entry: BankEntry): string | undefined {
  const { bankName, routing, account, address, hasAgreed } = entry
  if (!bankName.trim()) return 'Bank name is required'
  const { error } = [validateRoutingNumber(routing), validateAccountNumber(account)].find(
    ({ valid }) => !valid,
  ) ?? { error: undefined }
  if (error) return error
  if (!hasAgreed) return 'Please agree to the disclaimer'
  return address ? undefined : 'Please select a billing address'
}

export function createBankRecords(entry: BankEntry): [PaymentAccount, AchDetail] {
  const { routing, account, kind, address } = entry
  const bank_name = entry.bankName.trim()
  return [
    {
      ...getEmptyACHAccount(),
      account_label: `${bank_name} ****${account.slice(-4)}`,
      default_billing_address_id: address?.player_address_id,
    },
    {
      ...getEmptyACHDetail(),
      bank_name,
      account_type: kind,
      routing_number: routing,
      account_number: account,
    },
  ]
}

const MIN_ATTEMPT_INTERVAL_MS = 600_000

/** Returns how long the player has to wait before the next attempt. */
export function verifyLockMs(now: number, ...attempts: (number | undefined)[]): number {
  const latest = Math.max(0, ...attempts.map(attempt => attempt || 0))
  return Math.max(0, latest + MIN_ATTEMPT_INTERVAL_MS - now)
}

/** Parses the amount at the start of the text. Returns undefined unless it is positive. */
export function parseSmallDeposit(text: string): number | undefined {
  const amount = parseLeadingAmount(text)
  return amount > 0 ? amount : undefined
}
