/*
 * Derives the setup progress from the wallet's data. The calculation is a plain function apart
 * from the hook, so it can run without React. Nothing is stored: a change in the settings,
 * accounts or deposits shows up on the next call.
 */
import type { PaymentAccount } from '@quorvex/api'
import { isBank, useWallet, type WalletContextValue } from '@quorvex/wallet/core'

/** The player's progress in setting up the wallet. */
export function useWalletOnboarding() {
  return onboardingOf(useWallet())
}

type SetupData = Pick<WalletContextValue, 'settings' | 'accounts' | 'hasDepositOrder'>

export function onboardingOf({ settings, accounts, hasDepositOrder }: SetupData) {
  const completion = {
    agreed_to_terms: settings?.agreed_to_terms === true,
    pin_set: Boolean(settings?.pin),
    has_deposit: hasDepositOrder,
    has_ach_account: accounts.some(
      account => isBank(account) && USABLE_BANK_STATUSES.includes(account.status),
    ),
  }
  // Each flag weighs the same, so terms and PIN without the rest give 2 of 4, or 50. A new flag in
  // `completion` changes these shares.
  const steps = Object.values(completion)
  const done = steps.filter(Boolean).length
  return {
    completion,
    needsWalkthrough: !completion.agreed_to_terms || !completion.pin_set,
    isFullyComplete: done === steps.length,
    completionPercentage: Math.round((done / steps.length) * 100),
    // Returns the first gap in this fixed order, even if later steps are done. With nothing
    // missing it returns 'limits'.
    getNextIncompleteStep: () => {
      if (!completion.agreed_to_terms) return 'welcome'
      if (!completion.pin_set) return 'pin'
      if (!completion.has_deposit) return 'deposit'
      return completion.has_ach_account ? 'limits' : 'withdraw_setup'
    },
  }
}

const USABLE_BANK_STATUSES: PaymentAccount['status'][] = ['active', 'redirect', 'verify']
