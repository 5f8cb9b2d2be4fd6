/*
 * Tests identity checks, referral codes and the location check. Most tests join players to a new
 * service, call its routes with their tokens, and compare the answers, sometimes also the player
 * object or the ledger. The location cases call their function directly.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'
import { signUpWithCode } from '../referrals'
import { locationVerdict } from './locations'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * Tests override single fields of this. The two names joined by a space are what a bank account's
 * holder is compared with.
 */
const ADULT = { first_name: 'Rosa', last_name: 'Delmar', dob: '1990-01-01' }

const resolve = (token: string) =>
  service.call('/players/v2/verification/bank-link', { token, body: {} })

test('a bank account in the player’s name verifies them at once, and unlocks the referral reward', async () => {
  const { join, call, world } = service
  const { player, token } = join(ADULT)
  signUpWithCode(world, player, 'KICKOFF')
  const mine = async () => (await call('/players/v2/referrals/mine', { token })).body.referral
  const claim = (code_request_id: string) =>
    call('/players/v2/referrals/claim', { token, body: { code_request_id } })

  // No account holder is known yet, so the check returns early and leaves the state as it was.
  expect((await resolve(token)).body.verification.state).toBe('unverified')
  const { code_request_id, status, claimable } = await mine()
  expect({ status, claimable }).toEqual({ status: 'requested', claimable: false })
  expect((await claim(code_request_id)).status).toBe(422)

  // Written straight to the player object, which the service shares. The lower case shows that
  // capitals don't matter when names are compared.
  player.bank_holder = 'rosa delmar'
  expect((await resolve(token)).body.verification.state).toBe('verified')
  expect((await mine()).claimable).toBe(true)
  expect((await claim(code_request_id)).body.reward_option.reward_value).toBe(10)
  // The second claim must not pay again. The reward is 10 in dollars, while the ledger counts
  // cents, so a single payment leaves 10_00.
  expect((await claim(code_request_id)).status).toBe(409)
  expect(world.ledger.balance(purseOf(player.player_id, 'promo'))).toBe(10_00)
  expect(await mine()).toMatchObject({ claimable: false, pending: false, reward: { value: 10 } })
})

test('a bank account in another name needs an administrator’s review', async () => {
  const { join, call } = service
  // The holder differs from "Rosa Delmar", which leads to a review instead of a failure.
  const { player, token } = join({ ...ADULT, bank_holder: 'R. Delmar-Hart' })
  const admin = join({ role: 'admin' }).token
  expect((await resolve(token)).body.verification.state).toBe('review')

  const reviews = '/players/v2/verification/reviews'
  expect((await call(reviews, { token })).status).toBe(403)
  const [review] = (await call(reviews, { token: admin })).body.reviews
  // A function, so that the same review can be decided twice: the first call settles it, and the
  // second is refused as a conflict.
  const decide = () =>
    call('/players/v2/verification/review/resolve', {
      token: admin,
      body: { verification_id: review.verification_id, outcome: 'failed', notes: 'Not you.' },
    })
  expect((await decide()).body.verification).toMatchObject({ state: 'failed', reason: 'Not you.' })
  expect((await decide()).status).toBe(409)
  expect(player.vouched_status).toBe('failed')
})

test('nobody under 18 is verified', async () => {
  // The holder's name matches, so that it can't be the reason for the refusal. The age is checked
  // before the names are compared.
  const { token } = service.join({ ...ADULT, dob: '2020-01-01', bank_holder: 'Rosa Delmar' })
  expect((await resolve(token)).status).toBe(422)
})

test('a player can use only one referral code, and not their own', async () => {
  const { join, call } = service
  const [friend, newcomer] = [join({ username: 'rosa' }), join()]
  const code = friend.player.referral_code
  const tryCode = async (token: string, referral_code: string) =>
    (await call('/players/v1/promos/request/try', { token, body: { referral_code } })).body.result

  expect(await tryCode(friend.token, code)).toBe('fail')
  expect(await tryCode(newcomer.token, 'unheard of')).toBe('fail')
  // The failed attempt before this one doesn't use up the player's single code. Once this one
  // succeeds, even another code is turned down.
  expect(await tryCode(newcomer.token, code.toLowerCase())).toBe('success')
  expect(await tryCode(newcomer.token, 'kickoff')).toBe('fail')

  const lookup = await call(`/players/v1/promos/referral/code/${code}`)
  expect(lookup.body).toMatchObject({ promo: { status: 'active' }, referrer: { username: 'rosa' } })
})

// New York and Jersey City are only about 0.04 degrees of longitude apart, less than the tolerance
// at the borders, so these rows also guard the choice between neighbouring states.
test.each([
  ['New York', 40.7128, -74.006, 'NY', true],
  ['Jersey City', 40.7178, -74.0431, 'NJ', true],
  ['Philadelphia', 39.9526, -75.1652, 'PA', true],
  ['Washington DC', 38.9072, -77.0369, 'DC', true],
  ['Chicago', 41.8781, -87.6298, 'IL', true],
  ['St. Louis', 38.627, -90.1994, 'MO', true],
  ['Los Angeles', 34.0522, -118.2437, 'CA', true],
  ['Las Vegas', 36.1699, -115.1398, 'NV', false],
  ['Seattle', 47.6062, -122.3321, 'WA', false],
  ['Toronto', 43.6532, -79.3832, undefined, false],
  ['London', 51.5072, -0.1276, undefined, false],
])(
  'the location check knows the state of %s and whether it allows trading',
  (_city, latitude, longitude, state_code, allowed) => {
    const verdict = locationVerdict(latitude, longitude)
    // Where no state is expected, spreading undefined adds nothing, and only the decision is
    // compared. The next line requires a reason exactly when trading is blocked.
    expect(verdict).toMatchObject({ allowed, ...(state_code && { state_code }) })
    expect(Boolean(verdict.reason)).toBe(!allowed)
  },
)
