/*
 * Collects an amount and a payment account, and turns them into a deposit order for the checkout.
 * `useDepositDraft` keeps the typed text and the chosen account in the parent component, and
 * `FirstDeposit` reads and changes them through the `draft` prop. The deposit rules decide on each
 * render whether the order can be reviewed. The order is created only when the player presses the
 * review button.
 */
import type { ItemOrder, PaymentAccount } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import { getAccountDisplayLabel, useTransferItem, useWallet } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { ActivityIndicator, Pressable } from 'react-native'
import { AmountInput } from '../deposit/AmountInput'
import { getEligibleAccounts } from '../deposit/accountRules'
import { blockersOf, createDepositOrder, formatRange } from '../deposit/depositRules'
import { useChosenAccount } from '../deposit/useChosenAccount'
import { LoadingError } from '../LoadingError'
import { SmallButton, StepFrame, StepHeading } from './StepFrame'

/** The state of the deposit form. `DepositStep` holds it, because the form closes when the checkout opens. */
export function useDepositDraft() {
  const { accounts, settings } = useWallet()
  // Worked out again on each render, so an account that was just added can appear as soon as
  // `accounts` changes.
  const eligible = getEligibleAccounts(accounts, settings)
  const [account, chooseAccount] = useChosenAccount(eligible)
  // Kept as text rather than as a number, so that the field shows exactly what the player typed.
  // `FirstDeposit` parses it on each render.
  const [typed, setTyped] = useState('25')
  return { eligible, account, chooseAccount, typed, setTyped }
}

type FirstDepositProps = {
  /**
   * Derived from the hook, so that the two cannot drift apart.
   */
  draft: ReturnType<typeof useDepositDraft>
  onReview: (order: ItemOrder, accountId: string) => void
  onAddMethod: () => void
  onSkip?: () => void
}

/** Asks for the amount and the payment method. The checkout does the rest. */
export function FirstDeposit({ draft, onReview, onAddMethod, onSkip }: FirstDepositProps) {
  const { settings, depositLimit: limits } = useWallet()
  const { colors } = useTheme().theme
  const item = useTransferItem('deposit')
  const { eligible, account, chooseAccount, typed, setTyped } = draft
  // Decides the whole layout. Without an eligible account, the review button, the list and the
  // amount field give way to a card that offers to add a method.
  const hasAccounts = eligible.length > 0
  // Replaces the form only during the first load. If the load fails, the form still appears, with
  // a retry below it, and the missing `item.data` keeps the review button disabled.
  if (item.isPending) {
    return <ActivityIndicator size="large" color={colors.primary.default} style={{ flex: 1 }} />
  }

  // Text that gives no number, such as a `NaN` result, counts as 0, so the rules below always
  // receive a number.
  const amount = parseAmount(typed) || 0
  // Needs both the loaded item and an empty list of blockers. A single blocker disables the
  // button.
  const canReview = item.data && blockersOf({ account, settings, limits, amount }).length === 0
  // Checks the item and the account again because both can be undefined, and `createDepositOrder`
  // needs both. The account's id goes along separately, for the checkout.
  const review = () => {
    if (item.data && account)
      onReview(createDepositOrder(item.data, account, amount), account.account_id)
  }
  return (
    <StepFrame
      footer={
        <>
          {hasAccounts && (
            <Button fullWidth disabled={!canReview} onPress={review}>
              Review Deposit
            </Button>
          )}
          {onSkip && <SmallButton title="Skip for Now" onPress={onSkip} />}
        </>
      }
    >
      <StepHeading title="Make Your First Deposit" text="Fund your wallet to start trading." />
      {hasAccounts ? (
        <>
          <View gap="sm" role="radiogroup" aria-label="Pay With">
            <Text variant="label" color="secondary">
              Pay With
            </Text>
            {eligible.map(offered => (
              <AccountRow
                key={offered.account_id}
                account={offered}
                isChosen={offered.account_id === account?.account_id}
                onPress={() => chooseAccount(offered)}
              />
            ))}
          </View>
          <SmallButton title="+ Add Another Method" onPress={onAddMethod} />
          <View gap="xs">
            <Text variant="caption" color="tertiary" center>
              {formatRange(limits, account)}
            </Text>
            <AmountInput value={typed} onChange={setTyped} />
          </View>
        </>
      ) : (
        <View variant="card" padding="md" gap="md" bordered shadow="sm">
          <Text>You need a payment method to make a deposit.</Text>
          <Button fullWidth onPress={onAddMethod}>
            Add Payment Method
          </Button>
        </View>
      )}
      {item.isError && <LoadingError onRetry={() => void item.refetch()} />}
    </StepFrame>
  )
}

type AccountRowProps = { account: PaymentAccount; isChosen: boolean; onPress: () => void }

/**
 * One radio button in the group of accounts. The border is 1 wide whether or not the row is
 * chosen, and only its colour changes, so choosing a row does not shift the layout. A long label
 * shrinks to one line to leave room for the "Default" mark.
 */
function AccountRow({ account, isChosen, onPress }: AccountRowProps) {
  const { theme } = useTheme()
  const { primary, border, surface, status } = theme.colors
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      onPress={onPress}
      style={{
        flexDirection: 'row',
        justifyContent: 'space-between',
        gap: theme.spacing.sm,
        padding: theme.spacing.md,
        borderRadius: theme.borderRadius.md,
        borderWidth: 1,
        borderColor: isChosen ? primary.default : border.default,
        backgroundColor: isChosen ? status.infoSubtle : surface.elevated,
      }}
    >
      <Text semibold={isChosen} numberOfLines={1} style={{ flexShrink: 1 }}>
        {getAccountDisplayLabel(account)}
      </Text>
      {account.default_account && (
        <Text variant="caption" color="tertiary">
          Default
        </Text>
      )}
    </Pressable>
  )
}
