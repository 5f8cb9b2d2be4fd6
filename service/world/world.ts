import { Clock } from './clock'
import { Ledger, ownerOf } from './ledger'
import { Outbox } from './outbox'

/**
 * The in-memory state that all modules of the service share. Domain modules are plain functions that take
 * it. Routes validate input, call these functions and respond.
 */
export type World = {
  clock: Clock
  ledger: Ledger
  outbox: Outbox
  /** Ids contain only digits, and no two records share one, whatever their kind. */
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
 * Defines a module's own part of the state. Returns a function that gets it, and creates it on first use.
 * This way `World` doesn't depend on the modules:
 *
 *     export const playersIn = defineState<PlayersState>(() => ({ byId: new Map(), … }))
 */
export function defineState<State>(make: () => State): (world: World) => State {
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
