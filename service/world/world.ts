import { Clock } from './clock'
import { Ledger, ownerOf } from './ledger'
import { Outbox } from './outbox'

/**
 * What every room of the service shares, in memory. Domain modules are plain functions over it;
 * routes check input, ask them and answer.
 */
export type World = {
  clock: Clock
  ledger: Ledger
  outbox: Outbox
  /** Digits only, and unique across all kinds of things. */
  newId: () => string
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
  }
}

/**
 * A room's own part of each world, made when it is first asked for. The world itself knows no rooms:
 *
 *     export const playersIn = stateIn<PlayersState>(() => ({ byId: new Map(), … }))
 */
export function stateIn<State>(make: () => State): (world: World) => State {
  const states = new WeakMap<World, State>()
  return world => {
    let state = states.get(world)
    if (!state) {
      state = make()
      states.set(world, state)
    }
    return state
  }
}
