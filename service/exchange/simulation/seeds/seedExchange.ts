import { portraitAddress } from '@quorvex/service/images'
import { createPlayer, markRead, playerById } from '@quorvex/service/players'
import { purseOf, type World } from '@quorvex/service/world'
import { randomFrom } from '../random'
import { seedHistory } from './history'
import { seedParlays } from './parlays'
import { seedPositions } from './positions'
import { seedPresent } from './present'

const DAY = 24 * 3_600_000

/**
 * Fills the exchange: two months of trades of the given player, then everything that is open today.
 * Others may trade beside the player.
 * All of it really takes place, on the service's own clock, so books, ledger and histories agree.
 */
export function seedExchange(world: World, player_id: string, others: string[] = []) {
  const { clock } = world
  const random = randomFrom(2_026)
  const crowd = { player_ids: others, random: randomFrom(30) }
  const today = new Date(clock.now())
  const firstOfLastMonth = new Date(today.getFullYear(), today.getMonth() - 1, 1)
  const present = clock.now()
  const backToPresent = clock.rewind(present - firstOfLastMonth.getTime())
  const rival = createRival(world)

  seedHistory(world, { player_id, rival, crowd, until: present - 3 * DAY, random })
  // Two months of unread news would bury what is new today.
  markRead(world, playerById(world, player_id), () => true)
  seedPresent(world, { present, crowd, random })
  backToPresent()
  seedPositions(world, player_id, rival)
  seedParlays(world, player_id, rival)
}

/** Somebody to challenge, and whose parlays are open. */
function createRival(world: World): string {
  const { player_id } = createPlayer(world, {
    username: 'quarrystone',
    profile_pic: portraitAddress('quarrystone'),
    first_name: 'Idris',
    last_name: 'Quarryton',
    dob: '1988-09-02',
    vouched_status: 'verified',
    verified: true,
  })
  world.ledger.move('outside', purseOf(player_id, 'cash'), 5_000_00, 'Money to begin with')
  return player_id
}
