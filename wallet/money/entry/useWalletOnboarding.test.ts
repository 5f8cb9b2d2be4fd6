/*
 * Checks the setup progress along the expected path, one finished step at a time, from a new
 * player at 0 to a complete setup at 100.
 */
import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { onboardingOf } from './useWalletOnboarding'

const bank = (fields: Partial<PaymentAccount> = {}) =>
  ({ account_type: 'ach', status: 'verify', ...fields }) as PaymentAccount
/**
 * Its status would count as usable, so the 50 and 75 cases pass only if `isBank` rejects this
 * account.
 */
const PLACEHOLDER = bank({ status: 'redirect', ibt_placeholder: true })
const READY: WalletSettings = { agreed_to_terms: true, pin: 'set' }

test.each([
  ['a new player starts with the terms', undefined, [], false, 0, 'welcome'],
  ['the PIN comes after the terms', { agreed_to_terms: true, pin: '' }, [], false, 25, 'pin'],
  ['the first deposit comes after the PIN', READY, [PLACEHOLDER], false, 50, 'deposit'],
  ['the bank comes after the first deposit', READY, [PLACEHOLDER], true, 75, 'withdraw_setup'],
  ['a completed setup leads to the limits', READY, [bank()], true, 100, 'limits'],
])('%s', (_done, settings, accounts, hasDepositOrder, share, next) => {
  const onboarding = onboardingOf({ settings, accounts, hasDepositOrder })
  expect(onboarding.completionPercentage).toBe(share)
  expect(onboarding.isFullyComplete).toBe(share === 100)
  // Holds because these cases finish the steps in order. A deposit without a PIN would also give
  // 50, yet still need the walkthrough.
  expect(onboarding.needsWalkthrough).toBe(share < 50)
  expect(onboarding.getNextIncompleteStep()).toBe(next)
})
