import { randomInt } from 'node:crypto'
import { purseOf, Refusal, type World } from '@quorvex/service/world'
import { notify } from './notifications/notifications'
import { type CodeRequest, type Player, type Promo, playersIn } from './state'

type Company = {
  company_id: string
  identifier: string
  name: string
  referral_code: string
}

/** What a referral code is worth, and the company or the player behind it. */
type Offer = { referral_code: string; promo: Promo; company?: Company; referrer?: Player }

const FRIENDS: Promo = {
  status: 'active',
  type: 'referral_reward',
  visible_description: '$25 in promo funds',
  amount: 25,
  amount_type: 'PROMO',
}

const WELCOME: Promo = {
  ...FRIENDS,
  type: 'welcome_offer',
  visible_description: '$10 in promo funds',
  amount: 10,
}

const FROM_COMPANY: Promo = {
  ...FRIENDS,
  type: 'company_offer',
  visible_description: '$15 in promo funds',
  amount: 15,
}

const SWEEPSTAKES: Promo = {
  ...FRIENDS,
  type: 'promo_sweepstakes',
  visible_description: 'Up to $500 in promo funds',
  amount: 0,
}

export const PROMOS = [FRIENDS, WELCOME, FROM_COMPANY, SWEEPSTAKES]

export const COMPANIES: Company[] = [
  {
    company_id: '61',
    identifier: 'tidewater',
    name: 'Tidewater Sports Radio',
    referral_code: 'tidewater',
  },
  {
    company_id: '62',
    identifier: 'northgate',
    name: 'Northgate Taproom',
    referral_code: 'northgate',
  },
]

/** The offer for new players whose code is unknown. It also has a code of its own. */
const WELCOME_OFFER: Offer = { referral_code: 'kickoff', promo: WELCOME }

const OFFERS: Offer[] = [
  WELCOME_OFFER,
  { referral_code: 'lucky', promo: SWEEPSTAKES },
  ...COMPANIES.map(company => ({
    referral_code: company.referral_code,
    promo: FROM_COMPANY,
    company,
  })),
]

const OWN_CODE = /^[A-Za-z0-9]{4,20}$/

/** Leaves out letters and digits that look alike, such as O and 0. */
const CODE_LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

export function newReferralCode(world: World): string {
  const code = Array.from({ length: 6 }, () => CODE_LETTERS[randomInt(CODE_LETTERS.length)]).join(
    '',
  )
  return findOffer(world, code) ? newReferralCode(world) : code
}

export function findOffer(world: World, typed: string): Offer | undefined {
  const code = typed.trim().toLowerCase()
  const offer = OFFERS.find(offer => offer.referral_code === code)
  if (offer) return offer
  for (const referrer of playersIn(world).byId.values()) {
    const { referral_code } = referrer
    if (referral_code.toLowerCase() === code) return { referral_code, promo: FRIENDS, referrer }
  }
  return undefined
}

/**
 * Stores the code that a new player signed up with. An unknown code doesn't stop the sign-up:
 * the player gets the welcome offer.
 */
export function signUpWithCode(world: World, player: Player, code: string) {
  player.codeRequest = newCodeRequest(world, findOffer(world, code) ?? WELCOME_OFFER)
}

export function redeemCode(world: World, player: Player, code: string): CodeRequest {
  const offer = findOffer(world, code)
  if (!offer) throw new Refusal(422, 'We don’t know that code.')
  if (offer.referrer === player) throw new Refusal(422, 'That is your own code.')
  if (player.codeRequest) throw new Refusal(422, 'You have already used a code.')
  player.codeRequest = newCodeRequest(world, offer)
  return player.codeRequest
}

/** Pays the reward for the code that the player signed up with. The player must be verified. */
export function claimReward(world: World, player: Player, code_request_id: string) {
  const request = player.codeRequest
  if (request?.code_request_id !== code_request_id) {
    throw new Refusal(404, 'There is no such reward on your account.')
  }
  if (request.reward) throw new Refusal(409, 'You have already claimed that reward.')
  if (player.vouched_status !== 'verified') {
    throw new Refusal(422, 'Verify your identity to claim that reward.')
  }
  const { promo } = request
  const value = promo.type.endsWith('sweepstakes') ? drawAmount() : promo.amount
  const purse = purseOf(player.player_id, 'promo')
  world.ledger.move('outside', purse, value * 100, `Reward for the code ${request.referral_code}`)
  request.reward = { value, name: 'Promo bucks' }
  notify(world, player, {
    title: `$${value} in promo bucks`,
    body: 'Your reward is on your balance, ready to trade with.',
    category: 'account.money',
  })
  return request.reward
}

/** Changes the code that the player gives to friends. */
export function changeOwnCode(world: World, player: Player, code: string) {
  if (!OWN_CODE.test(code)) throw new Refusal(422, 'A code has 4 to 20 letters and digits.')
  const offer = findOffer(world, code)
  if (offer && offer.referrer !== player) throw new Refusal(409, 'That code is taken. Try another.')
  player.referral_code = code
}

/** Returns the players who signed up with this player's code. */
export function referredBy(world: World, player: Player): Player[] {
  return [...playersIn(world).byId.values()].filter(other => other.codeRequest?.referrer === player)
}

export function referralStatusOf({ codeRequest, vouched_status }: Player) {
  if (codeRequest?.reward) return 'redeemed'
  return vouched_status === 'verified' ? 'approved' : 'requested'
}

function newCodeRequest(world: World, { referral_code, promo, referrer }: Offer): CodeRequest {
  return {
    code_request_id: world.newId(),
    referral_code,
    promo,
    referrer: referrer ?? null,
    reward: null,
    create_datetime: world.clock.iso(),
  }
}

/** Returns a random amount of whole dollars, from 2 to 500. Small amounts are the most likely. */
function drawAmount(): number {
  return 2 + Math.floor(499 * Math.random() ** 6)
}
