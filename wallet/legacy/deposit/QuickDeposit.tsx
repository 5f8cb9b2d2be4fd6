/*
 * Offers preset deposit amounts, checks the selected one against the first eligible account, and
 * hands a prepared order to the parent. Control first passes through useCanDeposit, whose answer
 * enables the loading of the deposit item and the suggestion of an amount. The amount, the account
 * and the item then meet in the deposit button, which stays disabled until all three exist and no
 * problem is reported. Nothing is sent from here: placing the order and leaving the screen are
 * left to the callbacks.
 */
import type { ItemOrder, PaymentAccount } from '@quorvex/api'
import {
  formatCurrency,
  getAccountDisplayLabel,
  getMethodLabel,
  useTransferItem,
  useWallet,
} from '@quorvex/wallet/core'
import { Button, getAccountTypeIcon, StarIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { depositProblem, useRestraints, useWalletOnboarding } from '@quorvex/wallet/money'
import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable, ScrollView } from 'react-native'
import { LoadingError } from '../LoadingError'
import { getEligibleAccounts } from './accountRules'
import { createDepositOrder } from './depositRules'

/**
 * Keep these in ascending order: suggestPreset takes the first match as the smallest and the last
 * entry as the largest. The buttons are drawn in the same order.
 */
const PRESETS = [25, 50, 75, 100]

type QuickDepositProps = {
  /**
   * Called by the close button. Handing over an order doesn't call it.
   */
  onClose: () => void
  /** Called with the prepared order and the account that pays. */
  onDeposit: (order: ItemOrder, accountId: string) => void
  /**
   * Without this handler the Custom button isn't shown.
   */
  onCustomDeposit?: () => void
  /**
   * Called if the player isn't verified, even if the setup is unfinished too.
   */
  onNeedsVerification?: () => void
  /**
   * Called if the player is verified but still needs the walkthrough.
   */
  onNeedsSetup?: () => void
  /**
   * Without this handler neither the link below the account nor the button in the empty state is
   * shown.
   */
  onAddAccount?: () => void
  /** Dollars missing for the order that the player was about to place. */
  shortfall?: number
}

/** Deposits one of four amounts with the player's default payment method. */
export function QuickDeposit({
  onClose,
  onDeposit,
  onCustomDeposit,
  onAddAccount,
  shortfall = 0,
  ...handlers
}: QuickDepositProps) {
  // The hooks stay above the early returns below, because React needs the same hooks in the same
  // order on each render.
  const { accounts, settings, balance, depositLimit, loading, refreshAll } = useWallet()
  // The rest object holds the two handlers for missing steps, as the other props are taken out by
  // name.
  const canDeposit = useCanDeposit(handlers)
  // The item is what the order is built from, so it is requested only for a player who can
  // deposit.
  const item = useTransferItem('deposit', { enabled: canDeposit })
  // Stays undefined until a preset is pressed, so that a suggestion can be told apart from a
  // choice.
  const [picked, setPicked] = useState<number>()
  // The player's choice wins over the suggestion. Because the suggestion is computed and not
  // stored, it follows a changed shortfall until a preset is pressed.
  const amount = picked ?? (canDeposit ? suggestPreset(shortfall) : undefined)
  // The list has the default account first, so taking its head prefers that one. It is undefined
  // if no account is eligible or the settings are missing.
  const [account] = getEligibleAccounts(accounts, settings)
  const restraints = useRestraints(account)
  // Without a selection the check runs with amount 0. Without an account there is no problem text,
  // so the button tests for the account separately.
  const problem = account && depositProblem(amount ?? 0, account, restraints, depositLimit)

  // This has to come before the loading check. Without settings canDeposit stays undefined, so the
  // other order would show the loading text forever and never offer a retry.
  if (!loading && !settings) {
    return <LoadingError text="Your wallet could not be opened" onRetry={() => void refreshAll()} />
  }
  // The item counts only if the player can deposit: a disabled query without data stays pending,
  // and the loading text would never go away. A failed request is no longer pending, so the form
  // appears with its own retry.
  if (loading || canDeposit === undefined || (canDeposit && item.isPending)) {
    return (
      <Text color="secondary" center style={{ padding: 24 }}>
        Loading...
      </Text>
    )
  }
  const deposit = () => {
    // Repeats the button's conditions, which also narrows the types for the call below.
    if (!item.data || !account || !amount) return
    onDeposit(createDepositOrder(item.data, account, amount), account.account_id)
  }
  // A player who can't deposit gets this form as well, without a suggested amount, while the
  // effect in useCanDeposit calls the handler for the missing step.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ gap: 16, padding: 16 }}
    >
      <View style={{ flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' }}>
        <Text variant="h3" role="heading" aria-level={2}>
          Quick Deposit
        </Text>
        <Pressable role="button" aria-label="Close" hitSlop={12} onPress={onClose}>
          <Text variant="bodyLarge" color="tertiary">
            ✕
          </Text>
        </Pressable>
      </View>
      {balance && (
        <Text color="secondary">{`Balance: ${formatCurrency(balance.balance ?? 0)}`}</Text>
      )}
      {shortfall > 0 && <ShortfallBanner shortfall={shortfall} />}
      <Presets chosen={amount} onChoose={setPicked} />
      {onCustomDeposit && (
        <Button variant="outline" fullWidth onPress={onCustomDeposit}>
          Custom
        </Button>
      )}
      {account ? (
        <PayWithRow account={account} onAddAccount={onAddAccount} />
      ) : (
        <View variant="card" padding="md" gap="sm" bordered>
          <Text color="secondary">No eligible accounts. Add a payment method to get started.</Text>
          {onAddAccount && (
            <Button size="sm" onPress={onAddAccount}>
              Add Payment Method
            </Button>
          )}
        </View>
      )}
      {problem && <Text color="error">{problem}</Text>}
      {item.isError && <LoadingError onRetry={() => void item.refetch()} />}
      <Button
        fullWidth
        disabled={!amount || !item.data || !account || problem !== undefined}
        onPress={deposit}
        style={!amount && { opacity: 0.4 }}
      >
        {amount ? `Deposit ${formatCurrency(amount)}` : 'Select an amount'}
      </Button>
    </ScrollView>
  )
}

/** Returns the smallest amount that covers the shortfall, or the largest if none does. */
function suggestPreset(shortfall: number): number | undefined {
  // Without a shortfall nothing is preselected, and the button asks for an amount.
  if (shortfall <= 0) return undefined
  // A shortfall of 30 gives 50, and one of exactly 50 also gives 50. For 120 no preset is large
  // enough, so the result is 100 and 20 remain uncovered.
  return PRESETS.find(preset => preset >= shortfall) ?? PRESETS.at(-1)
}

/**
 * Returns whether the player can deposit. This is decided once, when the settings are loaded. If the player
 * can't, calls the handler for the missing step.
 */
function useCanDeposit({
  onNeedsVerification,
  onNeedsSetup,
}: Pick<QuickDepositProps, 'onNeedsVerification' | 'onNeedsSetup'>): boolean | undefined {
  const { player, settings } = useWallet()
  const { needsWalkthrough } = useWalletOnboarding()
  const isVerified = player.vouched_status === 'verified'
  // Undefined means not decided yet, which is different from false: the form waits on undefined,
  // and the effect acts on false.
  const [canDeposit, setCanDeposit] = useState<boolean>()
  // Setting state during render makes React render again at once, before the children. The check
  // for undefined prevents a loop and freezes the answer: a later change of the settings or the
  // verification doesn't alter it while the component stays mounted.
  if (canDeposit === undefined && settings) setCanDeposit(isVerified && !needsWalkthrough)

  // An effect event sees the latest props without being a dependency. A parent that passes new
  // inline functions on each render therefore doesn't trigger the handler again.
  const callHandler = useEffectEvent(() => {
    // Verification goes first. A player who lacks both steps is sent to verification only.
    if (!isVerified) onNeedsVerification?.()
    else onNeedsSetup?.()
  })
  // Runs when the decision changes, so the handler is called after the render that settled it and
  // not during it.
  useEffect(() => {
    if (canDeposit === false) callHandler()
  }, [canDeposit])
  return canDeposit
}

/**
 * Shows the exact shortfall, not the preset: 30 missing is announced as 30 even though 50 is
 * suggested.
 */
function ShortfallBanner({ shortfall }: { shortfall: number }) {
  const { theme } = useTheme()
  return (
    <View padding="sm" rounded="md" style={{ backgroundColor: theme.colors.status.warningSubtle }}>
      <Text semibold>{`You need ${formatCurrency(shortfall)} more`}</Text>
    </View>
  )
}

/**
 * The parent owns the selection, so a suggested amount is marked just like a pressed one.
 */
type PresetsProps = { chosen?: number; onChoose: (amount: number) => void }

function Presets({ chosen, onChoose }: PresetsProps) {
  const { theme } = useTheme()
  const { primary, border, surface, text } = theme.colors
  return (
    <View gap="sm" role="radiogroup" aria-label="Amount" style={{ flexDirection: 'row' }}>
      {PRESETS.map(preset => {
        // While nothing is chosen, undefined equals no preset and no button is marked.
        const isChosen = preset === chosen
        return (
          <Pressable
            key={preset}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(preset)}
            style={{
              flex: 1,
              minHeight: 48,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: theme.borderRadius.md,
              borderWidth: 1,
              borderColor: isChosen ? primary.default : border.default,
              backgroundColor: isChosen ? primary.default : surface.elevated,
            }}
          >
            <Text semibold style={{ color: isChosen ? text.inverse : text.primary }}>
              {`$${preset}`}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

type PayWithRowProps = { account: PaymentAccount; onAddAccount?: () => void }

/**
 * Displays the paying account without a way to switch it. The link below it only hands over to the
 * parent's flow for adding one.
 */
function PayWithRow({ account, onAddAccount }: PayWithRowProps) {
  const { theme } = useTheme()
  // Accounts without ACH details pass undefined as the ACH type to the icon lookup.
  const { account_type, ach_detail, default_account } = account
  return (
    <View gap="sm">
      <View gap="sm" style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View
          rounded="full"
          style={{
            width: 36,
            height: 36,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: theme.colors.primary.default,
          }}
        >
          {getAccountTypeIcon(account_type, ach_detail?.ach_type, 18, '#fff')}
        </View>
        <View style={{ flex: 1 }}>
          <Text variant="caption" color="tertiary">
            Pay with
          </Text>
          <Text semibold numberOfLines={1}>
            {getAccountDisplayLabel(account)}
          </Text>
        </View>
        <Text variant="caption" color="tertiary">
          {getMethodLabel(account)}
        </Text>
        {default_account && <StarIcon size={12} filled color={theme.colors.status.warning} />}
      </View>
      {onAddAccount && (
        <Pressable role="button" onPress={onAddAccount} hitSlop={8}>
          <Text color="link">+ Add New Account</Text>
        </Pressable>
      )}
    </View>
  )
}
