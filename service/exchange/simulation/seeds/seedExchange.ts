import { markRead, playerById } from '@quorvex/service/players'
import { seededRandom, type World } from '@quorvex/service/world'
import { seedHistory } from './history'
import { seedParlays } from './parlays'
import { seedPositions } from './positions'
import { seedPresent } from './present'

const DAY = 24 * 3_600_000

/**
 * Fills the exchange with two months of the given player's trades, and with everything that is
 * open today. The other players trade as well. The first of them is the player's rival, who
 * accepts challenges and offers parlays.
 *
 * All of this really takes place, with the service's clock set back, so that order books,
 * ledger and histories agree. `onceOpen` runs at a simulated time two days ago, when
 * today's contests have just been opened.
 */
export function seedExchange(
  world: World,
  player_id: string,
  others: string[],
  onceOpen: () => void = () => {},
) {
  const { clock } = world
  const random = seededRandom(2_026)
  const crowd = { player_ids: others, random: seededRandom(30) }
  const today = new Date(clock.now())
  const firstOfLastMonth = new Date(today.getFullYear(), today.getMonth() - 1, 1)
  const present = clock.now()
  const backToPresent = clock.rewind(present - firstOfLastMonth.getTime())
  const [rival] = others
  if (!rival) throw new Error('Nobody is there to trade with the player')

  seedHistory(world, { player_id, rival, crowd, until: present - 3 * DAY, random })
  // Two months of unread notifications would hide the new ones.
  markRead(world, playerById(world, player_id), () => true)
  seedPresent(world, { present, crowd, random, onceOpen })
  backToPresent()
  seedPositions(world, player_id, rival)
  seedParlays(world, player_id, rival)
}
