/*
 * Fills a wallet with a history by sending transfers through the same code that serves real
 * requests, while the clock is set back. A loop makes one transfer every two days, a withdrawal
 * then brings the cash down to a fixed sum, and a last deposit follows. `makeTransfer` prepares
 * the wallet before each one, so that no player has to answer or enter a PIN.
 */
import type { Player } from '@quorvex/service/players'
import { purseOf, type World } from '@quorvex/service/world'
import { itemOf } from './catalogue'
import { DAY_MS, FEES } from './limits'
import { prepareWallet } from './prepare'
import { type Transfer, type Verdict, type Wallet, walletOf } from './state'
import { cancelTransfer, startTransfer } from './transfers'

/** The README mentions this PIN. */
const PIN = '2468'

const ORDERS = 34
const DEPOSITS = [50_00, 100_00, 25_00, 75_00, 40_00]
const FINAL_CASH = 200_00
const CLEARING = 100_00

const NEW_YORK = { latitude: 40.7128, longitude: -74.006 }

/**
 * Creates ten weeks of deposits and withdrawals, which leave $300 in the wallet. $100 of it is still
 * clearing. Must run after all other seed data that costs the player money.
 */
export async function seedPayments(world: World, player: Player) {
  const { clock, ledger } = world
  // Goes back 2 * 32 + 8 = 72 days. The loop uses 64 of them and the steps after it 7, so the last
  // deposit is one day old when the clock returns.
  const backToPresent = clock.rewind((2 * (ORDERS - 2) + 8) * DAY_MS)
  const wallet = walletOf(world, player.player_id)
  await prepareWallet(world, player, PIN, ['bank', 'card'])
  const cash = () => ledger.balance(purseOf(player.player_id, 'cash'))
  const move = (kind: Transfer['kind'], amount: number, rail: string, verdict: Verdict) =>
    makeTransfer(world, player, wallet, { kind, amount, rail, verdict })

  for (let count = 0; count < ORDERS - 2; count++) {
    clock.advance(2 * DAY_MS)
    // The first matching branch decides. Counts 5, 11, 17, 23 and 29 withdraw, 3 and 16 are
    // declined, and 9 and 22 are cancelled. Count 29 also fits the rule for declined deposits, but
    // the withdrawal comes first.
    const rail = ['card', 'ach', 'paypal'][count % 3] ?? 'card'
    if (count % 6 === 5) {
      // Takes 40% of the cash, rounded down to whole dollars: 12345 cents give 4938, and so 4900.
      move('withdrawal', Math.floor((cash() * 0.4) / 100) * 100, 'ach', 'approve')
    } else if (count % 13 === 3) {
      move('deposit', 100_00, rail, 'decline')
    } else if (count % 13 === 9) {
      cancelTransfer(world, move('deposit', 60_00, rail, 'ask'))
    } else {
      move('deposit', DEPOSITS[count % DEPOSITS.length] ?? 50_00, rail, 'approve')
    }
  }
  // Long enough for all earlier deposits to clear.
  clock.advance(6 * DAY_MS)
  // Whatever the loop left, this brings the cash to $200, and the next deposit adds the other
  // $100. The cash must be above $200 by now.
  move('withdrawal', cash() - FINAL_CASH, 'ach', 'approve')
  clock.advance(DAY_MS)
  move('deposit', CLEARING, 'card', 'approve')
  backToPresent()
}

type TransferOptions = { kind: Transfer['kind']; amount: number; rail: string; verdict: Verdict }

function makeTransfer(
  world: World,
  player: Player,
  wallet: Wallet,
  { kind, amount, rail, verdict }: TransferOptions,
): Transfer {
  // A placeholder for a bank link can have the same account type, so it is passed over.
  const method = wallet.methods.find(
    ({ account_type, ibt_placeholder }) => account_type === rail && !ibt_placeholder,
  )
  if (!method) throw new Error(`The wallet has no ${rail}`)
  wallet.nextVerdict = verdict
  // Lasts one minute on the clock that was set back. The clock moves by days between transfers, so
  // each transfer needs a new confirmation.
  wallet.confirmed.set('withdraw', world.clock.now() + 60_000)
  // The total has to include the fee in whole cents: at a rate of 0.03, 2500 cents cost 75 more,
  // which makes 2575.
  const wanted = {
    item_id: itemOf({ kind }).item_id,
    account_id: method.account_id,
    amount,
    total: amount + Math.round(amount * FEES[method.account_type]),
    client_id: world.newId(),
    cvv: '123',
    billing_address_id: method.default_billing_address_id,
    location: NEW_YORK,
  }
  return startTransfer(world, player, wanted, '')
}
