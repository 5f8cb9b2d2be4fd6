/*
 * Lets three players take 400 random steps per seed in one world, and checks after each step that
 * the ledger agrees with the transfers. Refused steps are part of the test: they must leave the
 * money consistent too. At the end the game is settled and the clock moved on, so that waiting
 * transfers fall due before the last check.
 */
import { openGame, placeOrder, updateGame } from '@quorvex/service/exchange'
import { createPlayer, type Player } from '@quorvex/service/players'
import { createWorld, hashToFraction, Refusal, type World } from '@quorvex/service/world'
import { itemOf } from './catalogue'
import { DAY_MS, FEES } from './limits'
import { prepareWallet } from './prepare'
import { type Transfer, VERDICTS, walletOf } from './state'
import { applyVerdict, approve, cancelTransfer, startTransfer } from './transfers'

test.each(Array.from({ length: 10 }, (_, seed) => seed))(
  'no money appears or disappears, whatever players do with their wallets (seed %i)',
  async seed => {
    let drawn = 0
    // Hashes the seed with a running number (`3 0`, `3 1`), so a failing seed draws the same
    // numbers again. An added draw shifts all later ones.
    const random = (below: number) => Math.floor(hashToFraction(`${seed} ${drawn++}`) * below)
    // Gives undefined for an empty list, which callers have to handle.
    const pick = <Item>(items: readonly Item[]) => items[random(items.length)]
    const world = createWorld()
    const players = Array.from({ length: 3 }, () =>
      createPlayer(world, {
        first_name: 'Sam',
        last_name: 'Rivers',
        dob: '1990-01-01',
        vouched_status: 'verified',
      }),
    )
    for (const player of players) await prepareWallet(world, player, '2468', ['bank', 'card'])
    // The start lies a year ahead because steps move the clock: about 40 of the 400 do, by a day
    // on average.
    const game = openGame(world, { starts_in_minutes: 365 * 24 * 60 })
    // Read after the wallets are prepared, so that only later movements count.
    const before = world.ledger.balance('outside')

    function move(player: Player, kind: Transfer['kind']) {
      const wallet = walletOf(world, player.player_id)
      const banks = wallet.methods.filter(({ bank }) => bank)
      // One withdrawal in five may pick any method, so that methods without a bank, which
      // checkMethod refuses, get tried as well.
      const method = pick(kind === 'withdrawal' && random(5) > 0 ? banks : wallet.methods)
      if (!method) return
      // consumeConfirmation refuses a time equal to now, hence the `+ 1`.
      if (random(3) > 0) wallet.confirmed.set('withdraw', world.clock.now() + 1)
      // A refused request doesn't use up its verdict, which then waits for the wallet's next
      // transfer.
      if (random(3) > 0) wallet.nextVerdict = pick(VERDICTS) ?? null
      const amount = kind === 'deposit' ? 20_00 + random(300_00) : random(80_00)
      // The total is exactly what feeOf expects. One request in eight repeats the newest client
      // id, which must return the existing transfer and move nothing.
      const wanted = {
        item_id: itemOf({ kind }).item_id,
        account_id: method.account_id,
        amount,
        total: amount + Math.round(amount * FEES[method.account_type]),
        client_id: random(8) === 0 ? (wallet.transfers[0]?.client_id ?? '1') : world.newId(),
        cvv: '123',
        billing_address_id: player.addresses[0]?.player_address_id,
        location: { latitude: 40.7, longitude: -74 },
      }
      startTransfer(world, player, wanted, '')
    }

    function act() {
      const player = pick(players)
      if (!player) return
      // May be undefined, or decided long ago. cancelTransfer and applyVerdict have to cope with
      // late calls.
      const transfer = pick(walletOf(world, player.player_id).transfers)
      switch (random(10)) {
        case 0:
          return transfer && cancelTransfer(world, transfer)
        case 1:
          return transfer && applyVerdict(world, transfer, false)
        case 2:
          return transfer && approve(world, transfer)
        case 3:
          return world.clock.advance(random(2 * DAY_MS))
        case 4:
        case 5:
          return move(player, 'withdrawal')
        case 6:
        case 7:
          return placeOrder(world, player.player_id, {
            order_context_hash: pick(game.outcomes.slice(0, 2))?.order_context_hash,
            price: 0.5,
            amount: 5 + random(60),
            market_type: 'FOR_MONEY',
          })
        default:
          return move(player, 'deposit')
      }
    }

    for (let step = 0; step < 400; step++) {
      try {
        act()
      } catch (error) {
        // Only refusals are expected. Other errors fail the test.
        if (!(error instanceof Refusal)) throw error
      }
      expect(problemsIn(world, players, before)).toEqual([])
    }
    updateGame(world, game.contest_id, {
      status: 'final',
      away_score: 7,
      home_score: 3,
      settle: true,
    })
    world.clock.advance(10 * DAY_MS)
    expect(problemsIn(world, players, before)).toEqual([])
    // All of these must have happened, or the test proves nothing.
    const reasons = new Set(world.ledger.movements.map(({ reason }) => reason.split(/[,:]/)[0]))
    // The text is cut at the first comma or colon, so "Deposit, cleared" counts as "Deposit".
    // "Withdrawal on its way" has neither and stays whole, so "Withdrawal" proves that one was
    // settled.
    for (const why of ['Bought', 'Deposit', 'Withdrawal', 'Withdrawal given back']) {
      expect(reasons).toContain(why)
    }
    world.clock.stop()
  },
)

/** Compares the money in the ledger with the amounts and statuses of the transfers. */
function problemsIn(world: World, players: Player[], before: number): string[] {
  const problems = world.ledger.audit().balanced ? [] : ['the ledger does not balance']
  let brought = 0
  for (const { player_id } of players) {
    for (const transfer of walletOf(world, player_id).transfers) {
      const { kind, status, amount, fee, instant, transaction_id } = transfer
      const isOpen = status === 'pending' || status === 'redirect'
      const isDone = status === 'pending' || status === 'settled'
      // A withdrawal holds its amount and fee from the start, even while the provider's page is
      // open. A deposit holds something only while pending: with 300_00 deposited and 250_00
      // credited at once, 50_00 is held.
      const held =
        kind === 'withdrawal'
          ? isOpen
            ? amount + fee
            : 0
          : status === 'pending'
            ? amount - instant
            : 0
      if (world.ledger.balance(`held:transfer:${transaction_id}`) !== held) {
        problems.push(`a ${status} ${kind} doesn’t hold ${held} cents`)
      }
      if (kind === 'deposit' && isDone) brought += amount + fee
      // The fee of a withdrawal goes to the house and never leaves. A deposit of 100_00 with a fee
      // of 3_00 and a settled withdrawal of 40_00 add up to 63_00, whatever the withdrawal's fee.
      if (kind === 'withdrawal' && status === 'settled') brought -= amount
    }
  }
  // The balance of `outside` falls as money comes in, so the difference is positive after a net
  // deposit.
  const gone = before - world.ledger.balance('outside')
  if (gone !== brought)
    problems.push(`${gone} cents came in, but the transfers add up to ${brought}`)
  return problems
}
