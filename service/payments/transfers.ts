import {
  findAddress,
  locationVerdict,
  type Player,
  realMoneyProblem,
} from '@quorvex/service/players'
import { type Account, purseOf, Refusal, type World } from '@quorvex/service/world'
import { findItem } from './catalogue'
import { checkDeposit, checkWithdrawal, DAY_MS, FEES, HOLD_DAYS, instantCreditLeft } from './limits'
import { checkCode, checkExpiry, findMethod } from './methods'
import { createPage, removePage } from './providers/questions'
import { consumeConfirmation } from './settings'
import { refuseIfPaused } from './spendingLimits'
import { type Method, type Transfer, type Verdict, type Wallet, walletOf } from './state'

const WITHDRAWAL_MS = 2 * 60_000

/** How long a transfer waits for the player's answer on a provider's page. */
const PAGE_TIMEOUT_MS = 60 * 60_000

export type TransferRequest = {
  item_id: string
  account_id: string
  amount: number
  /** The total that the player has seen, with the fee. */
  total: number
  client_id: string
  cvv: string
  billing_address_id?: string
  location?: Transfer['location']
}

/** Starts a deposit or withdrawal. `origin` is the URL at which the player's device reaches this service. */
export function startTransfer(
  world: World,
  player: Player,
  wanted: TransferRequest,
  origin: string,
): Transfer {
  const wallet = walletOf(world, player.player_id)
  const sent = wallet.transfers.find(({ client_id }) => client_id === wanted.client_id)
  // The app is retrying because it got no response.
  if (sent) return sent

  const transfer = validateTransfer(world, player, wallet, wanted)
  wallet.transfers.unshift(transfer)
  if (transfer.kind === 'withdrawal') {
    const cash = purseOf(player.player_id, 'cash')
    world.ledger.move(
      cash,
      transferAccount(transfer),
      transfer.amount + transfer.fee,
      'Withdrawal on its way',
    )
  }
  const verdict = wallet.nextVerdict ?? defaultVerdict(transfer)
  wallet.nextVerdict = null
  if (verdict === 'ask') {
    transfer.redirect_url = createPage(world, { transfer }, origin)
    world.clock.schedule(transfer.created + PAGE_TIMEOUT_MS, () => {
      if (transfer.status === 'redirect') cancelTransfer(world, transfer)
    })
  } else {
    applyVerdict(world, transfer, verdict === 'approve')
  }
  return transfer
}

/** Checks whether the transfer is allowed, and creates its record. No money has moved yet. */
function validateTransfer(
  world: World,
  player: Player,
  wallet: Wallet,
  wanted: TransferRequest,
): Transfer {
  const item = findItem('item_id', wanted.item_id)
  const kind = item.identifier === 'deposit' ? 'deposit' : 'withdrawal'
  if (kind === 'withdrawal') consumeConfirmation(world, wallet, 'withdraw')
  const problem = realMoneyProblem(world, player)
  if (problem) throw new Refusal(422, problem)
  if (!wallet.agreed_to_terms) throw new Refusal(409, 'Agree to the wallet terms first.')

  const { account_id, amount, client_id, cvv, location, billing_address_id } = wanted
  const method = findMethod(wallet, account_id)
  checkMethod(world, method, kind)
  const fee = feeOf(method, wanted)
  if (kind === 'withdrawal') checkWithdrawal(world, wallet, amount, fee)
  else checkDeposit(world, wallet, method, amount)
  if (kind === 'deposit' && method.card) checkCode(method.card.card_brand, cvv)
  if (item.location_required) checkLocation(location)
  if (item.billing_address_required && method.account_type !== 'paypal') {
    if (!billing_address_id) throw new Refusal(422, 'A payment from here needs a billing address.')
    findAddress(player, billing_address_id)
  }

  const now = world.clock.now()
  return {
    item_order_id: world.newId(),
    transaction_id: world.newId(),
    client_id,
    kind,
    player_id: player.player_id,
    method,
    amount,
    fee,
    instant: 0,
    status: 'redirect',
    billing_address_id,
    location,
    created: now,
    changed: now,
    settlesAt: now,
  }
}

/** Applies the provider's decision, which is made at once or by the player on the provider's page. */
export function applyVerdict(world: World, transfer: Transfer, approved: boolean) {
  if (transfer.status !== 'redirect') throw new Refusal(409, 'That transfer is decided already.')
  if (!approved) {
    endUnpaid(world, transfer, 'failed')
    transfer.reason = `${transfer.method.account_label} declined it.`
    return
  }
  if (transfer.kind === 'withdrawal') {
    settleAfter(world, transfer, WITHDRAWAL_MS)
    return
  }
  const wallet = walletOf(world, transfer.player_id)
  transfer.instant = Math.min(transfer.amount, instantCreditLeft(wallet))
  const cash = purseOf(transfer.player_id, 'cash')
  world.ledger.move('outside', cash, transfer.instant, 'Deposit, credited at once')
  world.ledger.move(
    'outside',
    transferAccount(transfer),
    transfer.amount - transfer.instant,
    'Deposit, clearing',
  )
  world.ledger.move('outside', 'house', transfer.fee, 'Fee of a deposit')
  settleAfter(world, transfer, HOLD_DAYS * DAY_MS)
}

/**
 * Approves a transfer after the player has agreed on the provider's page. Repeats the checks, because
 * limits and payment methods may have changed in the meantime.
 */
export function approve(world: World, transfer: Transfer) {
  try {
    checkMethod(world, transfer.method, transfer.kind)
    if (transfer.kind === 'deposit') {
      checkDeposit(world, walletOf(world, transfer.player_id), transfer.method, transfer.amount)
    }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    endUnpaid(world, transfer, 'failed')
    transfer.reason = error.message
    return
  }
  applyVerdict(world, transfer, true)
}

/** Cancels a transfer that the player hasn't approved or declined yet. */
export function cancelTransfer(world: World, transfer: Transfer) {
  if (transfer.status === 'cancelled') return
  if (transfer.status !== 'redirect') {
    throw new Refusal(409, 'That transfer can’t be cancelled any more.')
  }
  endUnpaid(world, transfer, 'cancelled')
}

/** Completes a transfer: the deposit has cleared, or the withdrawal has arrived. */
export function settle(world: World, transfer: Transfer) {
  if (transfer.status !== 'pending') return
  setStatus(world, transfer, 'settled')
  const cash = purseOf(transfer.player_id, 'cash')
  if (transfer.kind === 'deposit') {
    world.ledger.move(
      transferAccount(transfer),
      cash,
      transfer.amount - transfer.instant,
      'Deposit, cleared',
    )
  } else {
    world.ledger.move(transferAccount(transfer), 'outside', transfer.amount, 'Withdrawal')
    world.ledger.move(transferAccount(transfer), 'house', transfer.fee, 'Fee of a withdrawal')
  }
}

export function findTransfer({ transfers }: Wallet, transaction_id: string): Transfer {
  const transfer = transfers.find(other => other.transaction_id === transaction_id)
  if (!transfer) throw new Refusal(404, 'There is no such transfer.')
  return transfer
}

function checkMethod(world: World, method: Method, kind: Transfer['kind']) {
  if (method.status !== 'active') throw new Refusal(422, 'That payment method isn’t ready yet.')
  refuseIfPaused(world, method)
  if (method.card) checkExpiry(world, method.card.expiration_date)
  if (kind === 'withdrawal' && !method.bank) {
    throw new Refusal(422, `No money can be sent to ${method.account_label}.`)
  }
}

/** Deposits are only allowed from places where players may trade for real money. */
function checkLocation(location: TransferRequest['location']) {
  if (!location) {
    throw new Refusal(422, 'A deposit says where it is made.')
  }
  const { allowed, reason } = locationVerdict(location.latitude, location.longitude)
  if (!allowed) throw new Refusal(422, reason ?? 'Deposits aren’t available where you are.')
}

/** Returns the fee that the player has seen. Rounding may make it differ from the exact one by a cent. */
function feeOf({ account_type }: Method, { amount, total }: TransferRequest): number {
  const fee = Math.round(amount * FEES[account_type])
  if (Math.abs(amount + fee - total) > 1) {
    throw new Refusal(409, 'This total isn’t the amount with its fee.')
  }
  return Math.max(0, total - amount)
}

function defaultVerdict({ kind, method }: Transfer): Verdict {
  const hasPage = method.account_type === 'paypal' || method.account_type === 'ach'
  return kind === 'deposit' && hasPage ? 'ask' : 'approve'
}

function settleAfter(world: World, transfer: Transfer, wait: number) {
  setStatus(world, transfer, 'pending')
  transfer.settlesAt = transfer.changed + wait
  world.clock.schedule(transfer.settlesAt, () => settle(world, transfer))
}

function endUnpaid(world: World, transfer: Transfer, status: 'failed' | 'cancelled') {
  setStatus(world, transfer, status)
  if (transfer.kind === 'withdrawal') {
    const cash = purseOf(transfer.player_id, 'cash')
    world.ledger.move(
      transferAccount(transfer),
      cash,
      transfer.amount + transfer.fee,
      'Withdrawal given back',
    )
  }
}

function setStatus(world: World, transfer: Transfer, status: Transfer['status']) {
  Object.assign(transfer, { status, changed: world.clock.now(), redirect_url: undefined })
  removePage(world, transfer)
  // Sent even if no cash has moved, because the limits and the amount that can be withdrawn have changed.
  world.outbox.send({ balanceOf: transfer.player_id })
}

/** Returns the account that holds a transfer's money until the transfer is completed. */
function transferAccount({ transaction_id }: Transfer): Account {
  return `held:transfer:${transaction_id}`
}
