/*
 * Gives a player some company: three accounts that follow, comment, bid, trade parlays and settle
 * challenges through the `sendAs` of the controls passed in. createPlayers() has to resolve first,
 * because the actions draw from the list it fills. Where an action needs an id from the service,
 * it reads as one player and writes back as that same player. Nothing that was read is kept
 * between calls; the list of people is the only state that changes.
 */
import type { controlsOf, TestPlayer } from '../controls'
import type { Chance } from './random'

const CONTESTS = '/competitions/v2/engagements'
const CHALLENGES = '/markets/v2/orders/h2h'
const PARLAYS = '/markets/v2/parlays'
const GROUPS = '/social/v2/social/groups'

const HERE = { latitude: 39.74, longitude: -104.99 }

type Offer = { parlay_id: string; action: 'take' | 'make'; your_max_stake: number }
type Challenges = { h2h_challenges: { order_id: string }[] }
type Group = { group_id: string; invite_code: string }
type Contest = {
  detail: {
    squares?: { square_v2_id: string }[]
    items?: { calcutta_auction_item_id: string; current_bid?: number }[]
  }
}

/** Other players, who take offers, bid, join contests, write comments and meet in groups. */
export class OtherPlayers {
  people: TestPlayer[] = []

  constructor(
    private controls: ReturnType<typeof controlsOf>,
    private chance: Chance,
  ) {}

  /** Creates new players, before the sessions of the previous ones expire. */
  async createPlayers() {
    const { newPlayer } = this.controls
    // The new list is assigned only when all three players exist, so anyone() keeps drawing from
    // the old ones meanwhile, and after a failed creation too.
    this.people = await Promise.all(
      [1, 2, 3].map(() => newPlayer({ cash: 5_000, practice: 50_000 })),
    )
  }

  anyone = () => this.chance.pick(this.people)

  private read = (player: TestPlayer, path: string) => this.controls.sendAs(player, 'GET', path)

  /**
   * The default player is evaluated at each call. A method that has read something as one player
   * has to name that player here, or a random person would send the write.
   */
  private post = (path: string, body: object, player = this.anyone()) =>
    this.controls.sendAs(player, 'POST', path, body)

  follow(player_id: string) {
    const path = `/social/v2/social/graph/follow/${player_id}`
    return this.controls.sendAs(this.anyone(), 'PUT', path)
  }

  comment(engagement_key: string) {
    const body = this.chance.pick(['Good luck everybody', 'Nobody beats me here', '🏈🏈🏈'])
    // The key is encoded so that a slash or question mark in it can't change the path.
    const thread = `/social/v2/social/threads/engagement/${encodeURIComponent(engagement_key)}`
    return this.post(`${thread}/comments`, { body })
  }

  offerParlay(legs: object[]) {
    return this.post(`${PARLAYS}/parlay/create`, {
      offer_side: this.chance.pick(['maker', 'taker']),
      offer_amt: 60,
      name: `Both of ${this.chance.between(100, 999)}`,
      legs,
      market_type: 'FOR_MONEY',
      location: HERE,
    })
  }

  async takeParlay() {
    const player = this.anyone()
    const { offers }: { offers: Offer[] } = await this.read(player, `${PARLAYS}/open`)
    const { parlay_id, action, your_max_stake: amount } = this.chance.pick(offers)
    // Stakes the full your_max_stake. The offer's action, take or make, picks the endpoint below.
    const stake = { parlay_id, amount, location: HERE }
    return this.post(`${PARLAYS}/parlay/${action}`, stake, player)
  }

  /** Accepts or declines a challenge, or cancels one that the player has sent. */
  async settleChallenge() {
    const player = this.anyone()
    // List and path are drawn together, so that a challenge from 'sent' is only ever cancelled and
    // one from 'requested' is accepted or declined.
    const [list, path] = this.chance.pick([
      ['requested', `${CHALLENGES}/accept`],
      ['requested', `${CHALLENGES}/decline`],
      ['sent', '/markets/v2/orders/order/cancel'],
    ])
    const challenges: Challenges = await this.read(player, `${CHALLENGES}/${list}`)
    const { order_id } = this.chance.pick(challenges.h2h_challenges)
    return this.post(path, { order_id }, player)
  }

  join(engagement_key: string, player = this.anyone()) {
    return this.post(`${CONTESTS}/join`, { engagement_key }, player)
  }

  /** Bids for a square, or for a team in an auction. */
  async bid(engagement_key: string) {
    const player = this.anyone()
    const path = `${CONTESTS}/entry/${encodeURIComponent(engagement_key)}`
    const { detail }: Contest = await this.read(player, path)
    if (detail.items) {
      // The join is awaited so that it is settled before the bid, and its failure is swallowed so
      // that the bid is tried either way.
      await this.join(engagement_key, player).catch(() => 'They may be in already.')
      const { calcutta_auction_item_id, current_bid = 0 } = this.chance.pick(detail.items)
      // A current_bid of 20 leads to 25; a missing one counts as 0 and leads to 5.
      const body = { calcutta_auction_item_id, amount: current_bid + 5 }
      return this.post(`${CONTESTS}/calcutta/bid`, body, player)
    }
    const { square_v2_id } = this.chance.pick(detail.squares ?? [])
    const player_squares = [{ square_v2_id, amount: this.chance.between(6, 20) }]
    return this.post(`${CONTESTS}/squares/buy`, { engagement_key, player_squares }, player)
  }

  /** Creates a group, which the friend then joins. */
  async createGroup(friend: TestPlayer) {
    const name = `Table ${this.chance.between(100, 999)}`
    // The friend joins with the invite code from this answer, so the two posts can't run at the
    // same time.
    const { group }: { group: Group } = await this.post(GROUPS, { name })
    await this.post(`${GROUPS}/join`, { invite_code: group.invite_code }, friend)
  }

  /** Removes the friend from a group, or deletes the group. */
  async endGroup(friend: TestPlayer) {
    const player = this.anyone()
    const { groups }: { groups: Group[] } = await this.read(player, `${GROUPS}/me`)
    const group = `${GROUPS}/${this.chance.pick(groups).group_id}`
    // For a group g1 and a friend p7, the path ends in /g1 or in /g1/members/p7. Either way the
    // request goes out as the player whose groups were read, not as the friend.
    const ended = this.chance.pick([group, `${group}/members/${friend.player_id}`])
    return this.controls.sendAs(player, 'DELETE', ended)
  }
}
