/*
 * Chooses what the withdrawal sheet shows and puts it into a single Sheet. useWithdrawal holds the
 * state, and withdrawScreen turns it into a title, size, footer, close handler and content on each
 * render. A withdrawal goes from the form to the PIN, then through progress to a result, with side
 * screens for loading, the weekly limit, a missing bank and clearing money. Because the screen is
 * derived and not stored, a change in the loaded data can replace it without a press.
 */
import { LoadingErrorCard, useInnerPage } from '@quorvex/frame'
import { formatLocalDate } from '@quorvex/frame/dates'
import {
  Button,
  Card,
  Divider,
  formatDate,
  Icon,
  KeyValueRow,
  MoneyText,
  Sheet,
  type SheetProps,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'
import { formatCurrency } from '@quorvex/wallet/core'
import type { ReactNode } from 'react'
import { NO_RESPONSE_TEXT, TransferOutcome } from '../transfers/TransferOutcome'
import { TransferProgress } from '../transfers/TransferProgress'
import type { TransferEnd } from '../transfers/transferEnd'
import { PIN_TITLE, PinForm } from './PinForm'
import { type SentWithdrawal, useWithdrawal, type Withdrawal } from './useWithdrawal'
import { WithdrawForm } from './WithdrawForm'

/**
 * Connecting a bank is left to the owner of this sheet, which is told through onConnectBank.
 */
type WithdrawSheetProps = { visible: boolean; onClose: () => void; onConnectBank: () => void }

/** Sends cleared cash to the player's own bank. */
export function WithdrawSheet({ visible, onClose, onConnectBank }: WithdrawSheetProps) {
  const withdrawal = useWithdrawal(visible)
  const { panel, setPanel } = withdrawal
  // The PIN and clearing panels count as inner pages of the sheet. Leaving one clears the panel
  // and so returns to the form.
  useInnerPage(visible && panel !== undefined, () => setPanel(undefined))
  return <Sheet visible={visible} {...withdrawScreen(withdrawal, onClose, onConnectBank)} />
}

/**
 * The part of the sheet's props that differs between screens. Visibility is passed separately, so
 * a screen can't decide it.
 */
type Screen = Pick<SheetProps, 'title' | 'size' | 'footer' | 'onClose' | 'locked'> & {
  children: ReactNode
}

/**
 * Returns the first screen whose condition holds, so the order matters. The transfer comes before
 * the limits and accounts: a withdrawal that uses up the weekly limit must still show its own
 * result and not the limit screen.
 */
function withdrawScreen(
  withdrawal: Withdrawal,
  onClose: () => void,
  onConnectBank: () => void,
): Screen {
  const { transfer, sent, panel, setPanel, accounts, plan, money, receiving } = withdrawal
  const { stage } = transfer
  const backToForm = () => setPanel(undefined)
  // The sent withdrawal is kept after the sheet closes, so its presence alone doesn't mean that a
  // transfer is running. The stage decides.
  if (sent && stage.at === 'result') return resultScreen(sent, stage.end, onClose)
  if (sent && stage.at !== 'form') return progressScreen(sent, stage.at === 'redirect')
  // The purpose is built from the stored withdrawal, not from the live plan, so the amount that
  // the player reads is the amount passed to send.
  if (sent && panel === 'pin') {
    return {
      title: PIN_TITLE,
      size: 'compact',
      onClose: backToForm,
      children: (
        <PinForm
          action="withdraw"
          purpose={`to send ${formatCurrency(sent.amount)} to ${sent.bank}`}
          onConfirmed={() => void withdrawal.send(sent)}
          onCancel={backToForm}
        />
      ),
    }
  }

  const form = { title: 'Withdraw', onClose }
  // Without this wait, accounts that haven't loaded would look like an empty list, and a player
  // who has a bank would be told to connect one.
  if (!accounts.data || !plan)
    return { ...form, size: 'compact', children: <MoneyPlaceholder {...withdrawal} /> }
  if (plan.allowance.limitedBy === 'weekly') {
    return {
      ...form,
      size: 'compact',
      footer: <Button title="Done" fullWidth onPress={onClose} />,
      children: <WeeklyLimitReached {...withdrawal} />,
    }
  }
  // The weekly limit is checked first, because connecting a bank wouldn't help a player who has no
  // withdrawals left.
  if (receiving.length === 0) {
    return {
      ...form,
      size: 'compact',
      footer: <Button title="Connect bank" fullWidth onPress={onConnectBank} />,
      children: <NoBank {...withdrawal} />,
    }
  }
  // If the money clears while this panel is open, the condition fails and the main form is shown
  // again.
  if (panel === 'clearing' && money?.hasClearing) {
    return {
      title: 'Why not your whole balance?',
      onClose: backToForm,
      footer: <Button title="Got it" fullWidth onPress={backToForm} />,
      children: <StillClearing {...withdrawal} />,
    }
  }
  return {
    ...form,
    size: 'tall',
    footer: (
      <Button
        title={`Withdraw ${formatCurrency(plan.amount)}`}
        variant="money"
        fullWidth
        disabled={!withdrawal.canSend}
        onPress={withdrawal.askPin}
      />
    ),
    children: <WithdrawForm {...withdrawal} />,
  }
}

/**
 * Covers the stages between the form and the result. At the redirect stage the player has to act
 * in another window, so the message asks for that instead of naming the amount.
 */
function progressScreen({ amount, bank }: SentWithdrawal, isAtProvider: boolean): Screen {
  const message = isAtProvider
    ? 'Finish in the window that opened. This updates on its own.'
    : `Sending ${formatCurrency(amount)} to ${bank}.`
  return {
    title: 'Sending',
    size: 'compact',
    locked: true,
    // Closing does nothing while the transfer is under way. The real handler comes back with the
    // result screen.
    onClose: () => undefined,
    children: <TransferProgress message={message} />,
  }
}

/**
 * Typed by the kinds of ending, so adding a kind without a title fails to compile.
 */
const RESULT_TITLES: Record<TransferEnd['kind'], string> = {
  done: 'On its way',
  failed: "That didn't go through",
  pending: 'Not confirmed yet',
  unknown: NO_RESPONSE_TEXT.title,
}

function resultScreen(
  { amount, bank }: SentWithdrawal,
  end: TransferEnd,
  onClose: () => void,
): Screen {
  // The messages for all kinds are built, and one is picked below. The check in "failed" is for
  // the type, since the other endings don't offer a message; its empty text is never shown.
  const messages = {
    done: `${formatCurrency(amount)} is on its way to ${bank}. It usually arrives within minutes.`,
    failed: end.kind === 'failed' ? end.message : '',
    pending: 'This is still being processed. It will appear in your activity when it completes.',
    unknown: NO_RESPONSE_TEXT.message,
  }
  return {
    title: RESULT_TITLES[end.kind],
    size: 'compact',
    onClose,
    footer: <Button title="Done" fullWidth onPress={onClose} />,
    children: (
      <TransferOutcome kind={end.kind} message={messages[end.kind]}>
        {end.kind === 'failed' && (
          <Text variant="caption" color="textSecondary" align="center">
            Nothing left your account. You'll need to confirm your PIN again to retry.
          </Text>
        )}
      </TransferOutcome>
    ),
  }
}

/** Shown until everything that decides how much can be withdrawn has been loaded. */
function MoneyPlaceholder({ hasFailed, refetch }: Withdrawal) {
  // A failed load offers a retry that reads the money, limits and accounts again.
  if (!hasFailed) return <Skeleton.List count={2} height={96} />
  return <LoadingErrorCard message="Couldn't load what you can withdraw." onRetry={refetch} />
}

function WeeklyLimitReached({ weeklyLimit, nextWithdrawal }: Withdrawal) {
  // There is no date when none could be worked out, or when it has passed and the new limits
  // haven't arrived yet. The sentence then describes the moment in words.
  const nextDate = nextWithdrawal
    ? `on ${formatLocalDate(nextWithdrawal, 'weekdayDayTime')}`
    : 'seven days after the first of them'
  return (
    <VStack gap="md" paddingY="xl" align="center">
      <Icon name="clock" size={48} color="textSecondary" />
      <Text variant="h3" align="center">
        Weekly withdrawal limit reached
      </Text>
      <Text color="textSecondary" align="center">
        {`You've made ${weeklyLimit} withdrawals in seven days, which is the limit. You can withdraw again ${nextDate}.`}
      </Text>
    </VStack>
  )
}

function NoBank({ depositOnly }: Withdrawal) {
  // Without deposit-only accounts this is an empty string, which hides the second paragraph. Two
  // accounts labelled A and B give "A and B".
  const labels = depositOnly.map(({ account_label }) => account_label).join(' and ')
  return (
    <VStack gap="md">
      <Text variant="h3">Connect a bank to withdraw</Text>
      <Text color="textSecondary">
        Withdrawals go to a bank account connected through the app. Cards, PayPal and crypto can
        only be used to deposit.
      </Text>
      {labels && (
        <Text color="textSecondary">
          {`Your ${labels} can only be used to add money. Connecting a bank takes about a minute.`}
        </Text>
      )}
    </VStack>
  )
}

/**
 * Sets out the sum behind the smaller number: with $300 available to trade and $100 still
 * clearing, $200 is withdrawable now. The last line names the balance expected once the deposits
 * have cleared.
 */
function StillClearing({ money, clearsAt }: Withdrawal) {
  if (!money) return null
  const { availableToTrade, withdrawable, clearing } = money
  return (
    <VStack gap="lg">
      <Text>
        {`${formatCurrency(clearing)} of your balance is still clearing. Deposits take a few days to become final at your bank, and only cleared money can be withdrawn. Winnings from a trade are withdrawable right away.`}
      </Text>
      <Card gap="xs">
        <KeyValueRow label="Available to trade" value={<MoneyText amount={availableToTrade} />} />
        <KeyValueRow label="Still clearing" value={<MoneyText amount={clearing} />} />
        <Divider />
        <KeyValueRow label="Withdrawable now" value={<MoneyText amount={withdrawable} />} />
      </Card>
      <Text variant="caption" color="textSecondary">
        {`Your withdrawable balance becomes ${formatCurrency(availableToTrade)} around ${formatDate(clearsAt, 'date')}, if nothing else changes.`}
      </Text>
    </VStack>
  )
}
