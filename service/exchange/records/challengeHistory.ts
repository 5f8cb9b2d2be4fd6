import type { World } from '@quorvex/service/world'
import { emptyHolding, payoutOf } from '../core/holdings'
import { fromHundredths } from '../core/money'
import { type Entry, exchangeIn, type SettledEntry } from '../state'
import { endedRecord, entryRecord } from './portfolio'

/** Returns how a player has done in challenges against one opponent. */
export function recordAgainst(world: World, player_id: string, opponent: string) {
  const record = { wins: 0, losses: 0, draws: 0, open: 0, net: 0 }
  for (const { challengeHoldings } of runningAgainst(world, player_id, opponent))
    record.open += challengeHoldings.length
  let net = 0
  for (const { market_type, settled, challengeHoldings } of settledAgainst(
    world,
    player_id,
    opponent,
  )) {
    const count = ({ win: 'wins', lose: 'losses', draw: 'draws' } as const)[settled.result]
    record[count] += challengeHoldings.length
    // `net` is in dollars, so practice coins don't count.
    if (market_type === 'FREE') continue
    for (const { holding } of challengeHoldings)
      net += payoutOf(holding, settled.result) - holding.bought
  }
  return { ...record, net: fromHundredths(net) }
}

/** Returns all accepted challenges between two players. Only settled ones have a result. */
export function historyAgainst(world: World, player_id: string, opponent: string) {
  return Object.fromEntries(
    [
      ...runningAgainst(world, player_id, opponent).map(entry => entryRecord(world, entry)),
      ...settledAgainst(world, player_id, opponent).map(entry =>
        endedRecord(world, entry, entry.settled.at),
      ),
      // The key includes the market type, because the two may have traded the same outcome both
      // with real money and for practice.
    ].map(record => [`${record?.market_type}:${record?.order_context_hash}`, record]),
  )
}

function runningAgainst(world: World, player_id: string, opponent: string): Entry[] {
  const running = [...(exchangeIn(world).entries.get(player_id)?.values() ?? [])]
  return running
    .map(entry => onlyAgainst(entry, opponent))
    .filter(({ challengeHoldings }) => challengeHoldings.length > 0)
}

function settledAgainst(world: World, player_id: string, opponent: string): SettledEntry[] {
  const settled = exchangeIn(world).history.get(player_id) ?? []
  return settled
    .map(entry => onlyAgainst(entry, opponent))
    .filter(({ challengeHoldings }) => challengeHoldings.length > 0)
}

/** Returns only the part of an entry that was traded against one opponent. */
function onlyAgainst<Part extends Entry>(entry: Part, opponent: string): Part {
  const challengeHoldings = entry.challengeHoldings.filter(
    ({ order }) => order.opponent === opponent,
  )
  return {
    ...entry,
    holding: emptyHolding(),
    challengeHoldings,
    orders: challengeHoldings.map(({ order }) => order),
    challenges: entry.challenges.filter(({ owner, opponent: asked }) =>
      [owner, asked].includes(opponent),
    ),
  }
}
