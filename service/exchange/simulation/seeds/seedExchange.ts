import { markRead, playerById } from '@quorvex/service/players'
import { randomFrom, type World } from '@quorvex/service/world'
import { seedHistory } from './history'
import { seedParlays } from './parlays'
import { seedPositions } from './positions'
import { seedPresent } from './present'

const DAY = 24 * 3_600_000

/**
 * Fills the exchange: two months of trades of the given player, then everything that is open today.
 * Others trade beside the player; the first of them takes on the player's challenges, and has parlays open.
 * All of it really takes place, on the service's own clock, so books, ledger and histories agree. `onceOpen` runs
 * two days ago, when everything has just been opened that is open today or has been played since.
 */
export function seedExchange(
  world: World,
  player_id: string,
  others: string[],
  onceOpen: () => void = () => {},
) {
  const { clock } = world
  const random = randomFrom(2_026)
  const crowd = { player_ids: others, random: randomFrom(30) }
  const today = new Date(clock.now())
  const firstOfLastMonth = new Date(today.getFullYear(), today.getMonth() - 1, 1)
  const present = clock.now()
  const backToPresent = clock.rewind(present - firstOfLastMonth.getTime())
  const [rival] = others
  if (!rival) throw new Error('Nobody is there to trade with the player')

  seedHistory(world, { player_id, rival, crowd, until: present - 3 * DAY, random })
  // Two months of unread news would bury what is new today.
  markRead(world, playerById(world, player_id), () => true)
  seedPresent(world, { present, crowd, random, onceOpen })
  backToPresent()
  seedPositions(world, player_id, rival)
  seedParlays(world, player_id, rival)
}
