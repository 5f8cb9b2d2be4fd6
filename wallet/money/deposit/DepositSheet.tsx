import { toCents } from '@quorvex/exchange/money'
import type { Want } from '@quorvex/frame/player'
import {
  Button,
  Card,
  formatDate,
  KeyValueRow,
  MoneyText,
  Sheet,
  type SheetProps,
} from '@quorvex/ui'
import { formatCurrency } from '@quorvex/wallet/core'
import type { ReactNode } from 'react'
import { atProvider } from '../transfers/atProvider'
import { TransferOutcome } from '../transfers/TransferOutcome'
import { TransferProgress } from '../transfers/TransferProgress'
import type { TransferEnd } from '../transfers/transferEnd'
import { waitOf } from '../transfers/useTransfer'
import { AccountChooser } from './AccountChooser'
import { AddressChooser } from './AddressChooser'
import { DepositForm } from './DepositForm'
import type { DepositPlan } from './depositRules'
import { type Deposit, useDeposit } from './useDeposit'

type DepositSheetProps = {
  visible: boolean
  onClose: () => void
  /** Dollars that the player lacks for an order or a contest elsewhere in the app. */
  shortfall?: number
  wanted?: Want
  onDeposited?: (amount: number) => void
  onAddAccount: () => void
  onAddAddress: () => void
  /** Shows without its opening animation. */
  immediate?: boolean
  /** The player comes back from adding what the deposit lacked. */
  isResumed?: boolean
  /** The amount of a deposit that the end of the session broke off. */
  typedBefore?: string
}

/** Where money comes in. */
export function DepositSheet({
  visible,
  onClose,
  shortfall = 0,
  wanted = 'order',
  onDeposited,
  onAddAccount,
  onAddAddress,
  immediate,
  isResumed,
  typedBefore,
}: DepositSheetProps) {
  const deposit = useDeposit({ visible, isResumed, typedBefore, shortfall, wanted, onDeposited })
  const screen = depositScreen({ deposit, onClose, onAddAccount, onAddAddress })
  return <Sheet visible={visible} immediate={immediate} size="tall" {...screen} />
}

type Screen = Pick<SheetProps, 'title' | 'size' | 'footer' | 'onClose' | 'locked'> & {
  children: ReactNode
}
type ScreenProps = Pick<DepositSheetProps, 'onClose' | 'onAddAccount' | 'onAddAddress'> & {
  deposit: Deposit
}

function depositScreen({ deposit, onClose, onAddAccount, onAddAddress }: ScreenProps): Screen {
  const { transfer, sent, chooser, setChooser } = deposit
  const addAddress = () => {
    deposit.preflight.awaitNewAddress()
    onAddAddress()
  }
  const { stage } = transfer
  if (sent && stage.at !== 'form') {
    if (stage.at === 'result') return resultScreen(deposit, sent, stage.end, onClose)
    return progressScreen(deposit, sent, onClose)
  }
  if (chooser) {
    const Chooser = chooser === 'account' ? AccountChooser : AddressChooser
    return {
      title: chooser === 'account' ? 'Pay with' : 'Billing address',
      onClose: () => setChooser(undefined),
      children: (
        <Chooser
          deposit={deposit}
          onAdd={() => {
            if (chooser === 'address') return addAddress()
            deposit.awaitNewAccount()
            onAddAccount()
          }}
        />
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

function PayButton({ plan, canPay, pay }: Deposit) {
  const held = plan && plan.split.held > 0 ? ` · ${formatCurrency(plan.split.held)} held` : ''
  const title = plan && canPay ? `Deposit ${formatCurrency(plan.amount)}${held}` : 'Deposit'
  return <Button title={title} variant="money" fullWidth disabled={!canPay} onPress={pay} />
}

function progressScreen(
  { transfer }: Deposit,
  { amount }: DepositPlan,
  onClose: () => void,
): Screen {
  const { stage } = transfer
  const money = formatCurrency(amount)
  const locked = { size: 'compact', locked: true, onClose: () => undefined } as const
  const wait = waitOf(stage, 'deposit')
  if (wait) {
    const { title, message } = wait
    return { title, size: 'compact', onClose, children: <TransferProgress message={message} /> }
  }
  if (stage.at !== 'redirect') {
    return {
      title: 'Depositing',
      ...locked,
      children: <TransferProgress message={`Sending ${money} to Quorvex.`} />,
    }
  }
  return {
    ...locked,
    ...atProvider({ ...transfer, payment: stage.payment, name: 'deposit', money }),
  }
}

const RESULT_TITLES: Record<TransferEnd['kind'], string> = {
  done: 'Deposit complete',
  failed: 'Deposit failed',
  pending: 'Not confirmed yet',
  unknown: 'Not confirmed',
}

const NOT_CONFIRMED =
  'Your bank has not confirmed this yet. It will appear in your activity as soon as it does.'
const UNKNOWN =
  'We couldn’t confirm this deposit yet. Your activity tells whether it went through. Sending the same once more is safe: it’s charged only once.'

function creditMessage(amount: number, credited: number): string {
  return credited < amount
    ? `${formatCurrency(credited)} is ready to trade now.`
    : `${formatCurrency(amount)} is ready to trade.`
}

function resultScreen(
  { transfer, credited }: Deposit,
  { amount, clears }: DepositPlan,
  end: TransferEnd,
  onClose: () => void,
): Screen {
  const held = toCents(amount - credited)
  const messages = {
    done: creditMessage(amount, credited),
    failed: end.kind === 'failed' ? end.message : '',
    pending: NOT_CONFIRMED,
    unknown: UNKNOWN,
  }
  const tryAgain = (
    <>
      <Button title="Try again" fullWidth onPress={transfer.backToForm} />
      <Button title="Close" variant="ghost" fullWidth onPress={onClose} />
    </>
  )
  const done = <Button title="Done" fullWidth onPress={onClose} />
  return {
    title: RESULT_TITLES[end.kind],
    size: 'compact',
    onClose,
    footer: end.kind === 'failed' || end.kind === 'unknown' ? tryAgain : done,
    children: (
      <TransferOutcome kind={end.kind} message={messages[end.kind]}>
        {end.kind === 'done' && held > 0 && (
          <Card style={{ alignSelf: 'stretch' }}>
            <KeyValueRow label="Ready to trade" value={<MoneyText amount={credited} />} />
            <KeyValueRow
              label={`Clears ${formatDate(clears, 'date')}`}
              value={<MoneyText amount={held} />}
            />
          </Card>
        )}
      </TransferOutcome>
    ),
  }
}
