import { portraitUrl } from '@quorvex/service/images'
import { purseOf, type World } from '@quorvex/service/world'
import { createPlayer } from './accounts'
import { experiencedGuidance } from './guidance'
import { signUpWithCode } from './referrals'
import { hashPassword } from './signIn/passwords'
import type { Player } from './state'

/** The README publishes this password. It only protects play money on this machine. */
const PASSWORD = 'Kickoff-26'

const DAY_MS = 24 * 60 * 60_000

/**
 * Creates three players to try the app with: one who can do everything, one whose identity isn't verified,
 * and one who is too young for real money. Returns the first.
 */
export async function seedPlayers(world: World): Promise<Player> {
  const password = await hashPassword(PASSWORD)
  const complete = { password, verified: true, dob: '1991-04-12' }

  const player = createPlayer(world, {
    ...complete,
    username: 'testplayer',
    first_name: 'Rosa',
    last_name: 'Delmar',
    phone: '5555550101',
    email: 'testplayer@quorvex.example',
    profile_pic: portraitUrl('testplayer'),
    vouched_status: 'verified',
    guidance: experiencedGuidance(world.clock.iso()),
    // The account must be older than its seeded trades.
    create_datetime: world.clock.iso(world.clock.now() - 90 * DAY_MS),
  })
  world.ledger.move('outside', purseOf(player.player_id, 'cash'), 2_500_00, 'Money to begin with')
  world.ledger.move('outside', purseOf(player.player_id, 'promo'), 12_50, 'Money to begin with')

  const newcomer = createPlayer(world, {
    ...complete,
    username: 'newcomer',
    first_name: 'Milo',
    last_name: 'Hart',
    phone: '5555550102',
    email: 'newcomer@quorvex.example',
    profile_pic: portraitUrl('newcomer'),
  })
  signUpWithCode(world, newcomer, 'kickoff')

  createPlayer(world, {
    ...complete,
    username: 'youngster',
    first_name: 'Ada',
    last_name: 'Lindqvist',
    phone: '5555550103',
    email: 'youngster@quorvex.example',
    profile_pic: portraitUrl('youngster'),
    dob: `${new Date(world.clock.now()).getUTCFullYear() - 16}-01-01`,
  })
  return player
}
