/*
 * Switches between five views inside the deposit step: the amount form, the checkout, a choice of
 * payment methods, and a form for each of the two addable kinds. `show` moves between them and
 * tells the parent to allow swiping only on the amount form. A reviewed order goes from
 * `FirstDeposit` into `preparedOrder` and from there to `Checkout`, whose result either brings the
 * form back or completes the step. The form's draft lives here, so it survives these changes of
 * view.
 */
import type { ItemOrder } from '@quorvex/api'
import { useWallet } from '@quorvex/wallet/core'
import { toast } from '@quorvex/wallet/kit'
import {
  AddAccountSelector,
  Checkout,
  placeholderOf,
  resolveCheckoutLocation,
  useAddCard,
} from '@quorvex/wallet/money'
import { useState } from 'react'
import { AddCardForm } from '../adding/AddCardForm'
import { LinkAccountForm } from '../adding/LinkAccountForm'
import { FirstDeposit, useDepositDraft } from './FirstDeposit'
import { BackButton, StepDone, StepFrame } from './StepFrame'

type View = 'amount' | 'checkout' | 'add-selector' | 'add-card' | 'link-ibt'

/**
 * A payment that ends with one of these statuses returns the player to the amount form. Other
 * statuses complete the step.
 */
const FAILED = ['failed', 'error', 'cancelled']

/** The kinds of payment method that this step can add. */
const ADDABLE_KINDS = ['ibt', 'card']

type DepositStepProps = {
  hasDeposit: boolean
  onDepositComplete: () => void
  onContinue: () => void
  onSkip?: () => void
  onSwipeEnabledChange?: (isEnabled: boolean) => void
}

export function DepositStep({
  hasDeposit,
  onDepositComplete,
  onContinue,
  onSkip,
  onSwipeEnabledChange,
}: DepositStepProps) {
  const { accounts, settings, refreshAccounts } = useWallet()
  const [view, setView] = useState<View>('amount')
  // Undefined until the first review. It stays after a cancelled checkout, and the next review
  // replaces it.
  const [preparedOrder, setPreparedOrder] = useState<{ order: ItemOrder; accountId: string }>()
  const draft = useDepositDraft()
  const placeholder = placeholderOf(accounts)
  // Views must change through this function. A direct call of `setView` would leave the parent's
  // swipe setting as it was for the previous view.
  const show = (next: View) => {
    setView(next)
    onSwipeEnabledChange?.(next === 'amount')
  }

  // Not while the checkout is open, which shows the result of the payment.
  if (hasDeposit && view === 'amount') {
    return (
      <StepDone
        title="Deposit Made"
        text="Your wallet is funded and ready to go!"
        onContinue={onContinue}
      />
    )
  }
  if (view === 'checkout' && preparedOrder) {
    return (
      <Checkout
        itemOrder={preparedOrder.order}
        accountId={preparedOrder.accountId}
        resolveLocation={resolveCheckoutLocation}
        onComplete={(_order, transaction) => {
          // After a failed payment, the player can try again or choose another payment method.
          if (FAILED.includes(transaction?.status ?? '')) show('amount')
          else onDepositComplete()
        }}
        onCancel={() => show('amount')}
      />
    )
  }
  // Without settings this view cannot render, so the amount form at the end appears instead. The
  // `link-ibt` view does the same without a placeholder account.
  if (view === 'add-selector' && settings) {
    return (
      <StepFrame>
        <BackButton onPress={() => show('amount')} />
        <AddAccountSelector
          settings={settings}
          accounts={accounts}
          restrictTo={ADDABLE_KINDS}
          onSelect={type => show(type === 'ibt' ? 'link-ibt' : 'add-card')}
        />
      </StepFrame>
    )
  }
  if (view === 'add-card') {
    return <AddCard onBack={() => show('add-selector')} onAdded={() => show('amount')} />
  }
  if (view === 'link-ibt' && placeholder) {
    // Waits for the refresh before the toast and the return to the form, so that the player does
    // not go back to the old list of accounts.
    const finish = async () => {
      await refreshAccounts()
      toast.success('Account linked')
      show('amount')
    }
    return (
      <StepFrame>
        <BackButton onPress={() => show('add-selector')} />
        <LinkAccountForm
          placeholderAccount={placeholder}
          onComplete={() => void finish()}
          onCancel={() => show('add-selector')}
        />
      </StepFrame>
    )
  }
  return (
    <FirstDeposit
      draft={draft}
      onReview={(order, accountId) => {
        setPreparedOrder({ order, accountId })
        show('checkout')
      }}
      onAddMethod={() => show('add-selector')}
      onSkip={onSkip}
    />
  )
}

/**
 * A component of its own, so that the `useAddCard` hook runs only while the card form is open.
 */
function AddCard({ onBack, onAdded }: { onBack: () => void; onAdded: () => void }) {
  const adding = useAddCard(onAdded, 'Failed to add card')
  return (
    <StepFrame>
      <BackButton onPress={onBack} />
      <AddCardForm {...adding} />
    </StepFrame>
  )
}
