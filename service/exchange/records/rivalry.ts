import type { World } from '@quorvex/service/world'
import { emptyHolding, payoutOf } from '../core/holdings'
import { whole } from '../core/money'
import { type Entry, exchangeIn, type SettledEntry } from '../state'
import { endedRecord, entryRecord } from './portfolio'

/** How a player has fared in challenges against one opponent. */
export function recordAgainst(world: World, player_id: string, opponent: string) {
  const record = { wins: 0, losses: 0, draws: 0, open: 0, net: 0 }
  for (const { duels } of runningAgainst(world, player_id, opponent)) record.open += duels.length
  let net = 0
  for (const { market_type, settled, duels } of settledAgainst(world, player_id, opponent)) {
    const count = ({ win: 'wins', lose: 'losses', draw: 'draws' } as const)[settled.result]
    record[count] += duels.length
    // Practice coins are no dollars.
    if (market_type === 'FREE') continue
    for (const { holding } of duels) net += payoutOf(holding, settled.result) - holding.bought
  }
  return { ...record, net: whole(net) }
}

/** Everything that the two have traded against each other. Only what has settled has a result. */
export function historyAgainst(world: World, player_id: string, opponent: string) {
  return Object.fromEntries(
    [
      ...runningAgainst(world, player_id, opponent).map(entry => entryRecord(world, entry)),
      ...settledAgainst(world, player_id, opponent).map(entry =>
        endedRecord(world, entry, entry.settled.at),
      ),
      // The same outcome may have been traded for money and in practice.
    ].map(record => [`${record?.market_type}:${record?.order_context_hash}`, record]),
  )
}

function runningAgainst(world: World, player_id: string, opponent: string): Entry[] {
  const running = [...(exchangeIn(world).entries.get(player_id)?.values() ?? [])]
  return running.map(entry => onlyAgainst(entry, opponent)).filter(({ duels }) => duels.length > 0)
}

function settledAgainst(world: World, player_id: string, opponent: string): SettledEntry[] {
  const settled = exchangeIn(world).history.get(player_id) ?? []
  return settled.map(entry => onlyAgainst(entry, opponent)).filter(({ duels }) => duels.length > 0)
}

/** The part of an entry that was traded against one opponent. */
function onlyAgainst<Part extends Entry>(entry: Part, opponent: string): Part {
  const duels = entry.duels.filter(({ order }) => order.opponent === opponent)
  return {
    ...entry,
    holding: emptyHolding(),
    duels,
    orders: duels.map(({ order }) => order),
    challenges: entry.challenges.filter(({ owner, opponent: asked }) =>
      [owner, asked].includes(opponent),
    ),
  }
}
