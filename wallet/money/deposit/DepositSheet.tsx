/*
 * Shows the deposit sheet and decides which of its screens is visible: the form, a chooser, the
 * progress or the result. `DepositSheet` owns the state through `useDeposit`, and `depositScreen`
 * turns it into the title, footer and content for a single `Sheet`. Once a payment is under way,
 * the screens take the amount from the plan that was sent, not from the live one. Accounts and
 * addresses are added outside, through the handlers in the props.
 */
import type { PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import {
  Button,
  Card,
  formatDate,
  KeyValueRow,
  MoneyText,
  Sheet,
  type SheetProps,
  usePressCover,
} from '@quorvex/ui'
import { formatCurrency } from '@quorvex/wallet/core'
import type { ReactNode } from 'react'
import type { DepositSplit } from '../rules/walletMoney'
import { DataPlaceholder } from '../transfers/DataPlaceholder'
import { NO_RESPONSE_TEXT, TransferOutcome } from '../transfers/TransferOutcome'
import { TransferProgress } from '../transfers/TransferProgress'
import type { TransferEnd } from '../transfers/transferEnd'
import { AccountChooser } from './AccountChooser'
import { AddressChooser } from './AddressChooser'
import { DepositForm } from './DepositForm'
import type { DepositPlan } from './depositRules'
import { type Deposit, useDeposit } from './useDeposit'

type DepositSheetProps = {
  visible: boolean
  onClose: () => void
  /** Dollars missing for the order that the player was about to place. */
  shortfall?: number
  onAddAccount: () => void
  /**
   * The caller has to pass the new address to `onAdded`, or it won't be picked for this deposit.
   */
  onAddAddress: (onAdded: (address: PlayerAddress) => void) => void
  /** Whether another page covers the sheet for now. The form keeps its content. */
  isHidden?: boolean
  /** Shows without its opening animation. */
  immediate?: boolean
}

export function DepositSheet({
  visible,
  isHidden = false,
  shortfall = 0,
  immediate,
  ...handlers
}: DepositSheetProps) {
  // Gets `visible` without `isHidden`. The form is reset when `visible` turns true, so counting a
  // covered sheet as invisible would wipe the input when the player comes back from adding an
  // account.
  const deposit = useDeposit(visible, shortfall)
  const { chooser, setChooser } = deposit
  // Leaving a chooser clears only `chooser`, so the player returns to the form and the deposit
  // stays open.
  useInnerPage(visible && !isHidden && chooser !== undefined, () => setChooser(undefined))
  const screen = depositScreen({ deposit, ...handlers })
  // After a response, “Cancel this deposit” appears where “Deposit” was, or the reverse.
  const { pressCover } = usePressCover(screen.title)
  return (
    <Sheet
      visible={visible && !isHidden}
      immediate={immediate}
      size="tall"
      {...screen}
      footer={
        screen.footer && (
          <>
            {screen.footer}
            {pressCover}
          </>
        )
      }
    />
  )
}

type Screen = Pick<SheetProps, 'title' | 'size' | 'footer' | 'onClose' | 'locked'> & {
  children: ReactNode
}
type ScreenProps = Pick<DepositSheetProps, 'onClose' | 'onAddAccount' | 'onAddAddress'> & {
  deposit: Deposit
}

/**
 * The order of the checks sets the precedence: a payment in progress or its result comes before an
 * open chooser, and the form is what remains.
 */
function depositScreen({ deposit, onClose, onAddAccount, onAddAddress }: ScreenProps): Screen {
  const { transfer, sent, chooser, setChooser, preflight } = deposit
  // Closes the chooser first, so that the form is showing when the player returns.
  const addAccount = () => {
    setChooser(undefined)
    onAddAccount()
  }
  const addAddress = () => {
    setChooser(undefined)
    // Runs later, once the address exists, and selects it so that the player needn't pick it from
    // the list.
    onAddAddress(added => preflight.pickAddress(added.player_address_id))
  }
  const { stage } = transfer
  // Both conditions matter: `sent` keeps its plan after “Try again”, when the stage is back at the
  // form.
  if (sent && stage.at !== 'form') {
    if (stage.at === 'result') return resultScreen(deposit, sent, stage.end, onClose)
    return progressScreen(deposit, sent)
  }
  if (chooser) {
    const Chooser = chooser === 'account' ? AccountChooser : AddressChooser
    return {
      title: chooser === 'account' ? 'Pay with' : 'Billing address',
      // Overrides closing for this screen, so that it goes back one step instead of ending the
      // deposit.
      onClose: () => setChooser(undefined),
      children: (
        <Chooser deposit={deposit} onAdd={chooser === 'account' ? addAccount : addAddress} />
      ),
    }
  }
  return {
    title: 'Add funds',
    onClose,
    footer: <PayButton {...deposit} />,
    children: <DepositForm deposit={deposit} onAddAddress={addAddress} />,
  }
}

/**
 * Names the amount only if the deposit can be made. For 50 with 20 held, the title gives both
 * figures; while something is missing it is just “Deposit”.
 */
function PayButton({ plan, canPay, pay }: Deposit) {
  const held = plan && plan.split.held > 0 ? ` · ${formatCurrency(plan.split.held)} held` : ''
  const title = plan && canPay ? `Deposit ${formatCurrency(plan.amount)}${held}` : 'Deposit'
  return <Button title={title} variant="money" fullWidth disabled={!canPay} onPress={pay} />
}

function progressScreen({ transfer }: Deposit, { amount }: DepositPlan): Screen {
  const { stage, checkNow, cancel } = transfer
  const money = formatCurrency(amount)
  // `Screen` requires `onClose`, so it does nothing here: the player can't close the sheet while
  // the payment is open.
  const locked = { size: 'compact', locked: true, onClose: () => undefined } as const
  if (stage.at !== 'redirect') {
    return {
      title: 'Depositing',
      ...locked,
      children: <TransferProgress message={`Sending ${money} to Quorvex.`} />,
    }
  }
  // From here the payment waits for the player's approval. While a cancellation runs, checking is
  // disabled, so the two requests can't be started side by side.
  const { payment, isCancelling } = stage
  return {
    title: 'Finish at your bank',
    ...locked,
    footer: (
      <>
        <Button
          title="I finished — check now"
          fullWidth
          disabled={isCancelling}
          onPress={() => void checkNow(payment)}
        />
        <Button
          title="Cancel this deposit"
          variant="ghost"
          fullWidth
          loading={isCancelling}
          onPress={() => void cancel(payment)}
        />
      </>
    ),
    children: (
      <TransferProgress
        message={`Approve ${money} in the window that opened, then come back. This screen updates on its own.`}
      />
    ),
  }
}

const NOT_CONFIRMED =
  'Your bank has not confirmed this yet. It will appear in your activity as soon as it does.'

/**
 * Takes the amount and the clearing date from the sent plan, but the split from `actualSplit`,
 * which is worked out from limits fetched after the deposit.
 */
function resultScreen(
  { transfer, actualSplit, limits }: Deposit,
  { amount, clearsAt }: DepositPlan,
  end: TransferEnd,
  onClose: () => void,
): Screen {
  // The message for `done` is undefined until `actualSplit` is known, and the content below then
  // shows a placeholder for the limits instead.
  const results = {
    done: { title: 'Deposit complete', message: actualSplit && readyText(amount, actualSplit) },
    failed: { title: 'Deposit failed', message: end.kind === 'failed' ? end.message : '' },
    pending: { title: 'Not confirmed yet', message: NOT_CONFIRMED },
    unknown: NO_RESPONSE_TEXT,
  }
  const { title, message } = results[end.kind]
  const tryAgain = (
    <>
      <Button title="Try again" fullWidth onPress={transfer.backToForm} />
      <Button title="Close" variant="ghost" fullWidth onPress={onClose} />
    </>
  )
  // Only a failed deposit offers another try. If it is pending or unknown, the money may still
  // have been taken, and a second attempt could charge the player twice.
  return {
    title,
    size: 'compact',
    onClose,
    footer: end.kind === 'failed' ? tryAgain : <Button title="Done" fullWidth onPress={onClose} />,
    children: (
      <TransferOutcome kind={end.kind} message={message}>
        {message === undefined && <DataPlaceholder dataName="deposit limits" query={limits} />}
        {end.kind === 'done' && actualSplit && actualSplit.held > 0 && (
          <Card style={{ alignSelf: 'stretch' }}>
            <KeyValueRow
              label="Ready to trade"
              value={<MoneyText amount={actualSplit.instant} />}
            />
            <KeyValueRow
              label={`Clears ${formatDate(clearsAt, 'date')}`}
              value={<MoneyText amount={actualSplit.held} />}
            />
          </Card>
        )}
      </TransferOutcome>
    ),
  }
}

/**
 * With 100 deposited and 40 held, this names the 60 that can be used now; with nothing held, it
 * names the full amount.
 */
function readyText(amount: number, { instant, held }: Pick<DepositSplit, 'instant' | 'held'>) {
  return held > 0
    ? `${formatCurrency(instant)} is ready to trade now.`
    : `${formatCurrency(amount)} is ready to trade.`
}
