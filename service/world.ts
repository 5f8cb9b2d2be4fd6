import { Clock } from './clock'
import { type ExchangeState, noExchange } from './exchange/state'
import { Ledger, ownerOf } from './ledger'
import { Outbox } from './outbox'
import { noPlayers, type PlayersState } from './players/state'
import { noSports, type SportsState } from './sports/state'

/**
 * Everything the service knows, in memory. Domain modules are plain functions over it; routes
 * check input, ask them and answer.
 */
export type World = {
  clock: Clock
  ledger: Ledger
  outbox: Outbox
  /** Digits only, and unique across all kinds of things. */
  newId: () => string
  players: PlayersState
  sports: SportsState
  exchange: ExchangeState
}

export function createWorld(): World {
  const outbox = new Outbox()
  const clock = new Clock(() => outbox.flush())
  let lastId = 100_000
  return {
    clock,
    ledger: new Ledger(
      () => clock.now(),
      account => {
        const player = ownerOf(account)
        if (player) outbox.send({ balanceOf: player })
      },
    ),
    outbox,
    newId: () => String(++lastId),
    players: noPlayers(),
    sports: noSports(),
    exchange: noExchange(),
  }
}
