/*
 * Drives a few extra accounts against the service with plain HTTP calls instead of a page.
 * gather() fills the list of people and has to finish before the other actions, which draw their
 * player from it. An action goes through ask(), which puts the origin before the path, and then
 * callAs(), which sends it with that player's token and throws when the service refuses. Actions
 * that depend on the service's current state first read it and then write with an id from it, as
 * the same player.
 */
import { controlsOf, type TestPlayer } from '../controls'
import type { Chance } from './random'

const CONTESTS = '/competitions/v2/engagements'
const CHALLENGES = '/markets/v2/orders/h2h'
const PARLAYS = '/markets/v2/parlays'
const GROUPS = '/social/v2/social/groups'

const HERE = { latitude: 39.74, longitude: -104.99 }

type Offer = { parlay_id: string; action: 'take' | 'make'; your_max_stake: number }
type Challenge = { order_id: string }
type Group = { group_id: string; invite_code: string }
type Contest = {
  detail: {
    squares?: { square_v2_id: string }[]
    items?: { calcutta_auction_item_id: string; current_bid?: number }[]
  }
}

/** Asks or sends what a player's own app would. */
export async function callAs<Answer>(
  { access_token, player_id }: TestPlayer,
  url: string,
  body?: object,
  method = body ? 'POST' : 'GET',
): Promise<Answer> {
  const response = await fetch(url, {
    method,
    headers: {
      ...(body && { 'content-type': 'application/json' }),
      authorization: `Bearer ${access_token}`,
      'x-api-key': 'test',
      distinctid: player_id,
      sessionid: player_id,
    },
    body: JSON.stringify(body),
  })
  // A status outside 200 to 299 becomes a rejection that carries the service's own text, so
  // callers need no status check, but they have to catch it where a refusal is acceptable, as
  // bid() does for joining.
  if (!response.ok) throw new Error(`${method} ${url}: ${await response.text()}`)
  return response.json()
}

/** Other players, who take what is offered, bid, join, talk and meet in groups. */
export class Crowd {
  people: TestPlayer[] = []

  constructor(
    private origin: string,
    private chance: Chance,
  ) {}

  /** Sessions end after a while: others come in time. */
  async gather() {
    const { newPlayer } = controlsOf(this.origin)
    // The list is replaced only once all three accounts exist; if one creation fails, the previous
    // people stay.
    this.people = await Promise.all(
      [1, 2, 3].map(() => newPlayer({ cash: 5_000, practice: 50_000 })),
    )
  }

  anyone = () => this.chance.pick(this.people)

  /**
   * The default player is drawn anew for each call, so two calls without a player may come from
   * different people. Methods that read and then write therefore pass the same one to both.
   */
  private ask<Answer>(path: string, body?: object, { player = this.anyone(), method = '' } = {}) {
    // An empty method turns into undefined because only that triggers the default in callAs():
    // POST with a body, GET without.
    return callAs<Answer>(player, this.origin + path, body, method || undefined)
  }

  follow(player_id: string) {
    return this.ask(`/social/v2/social/graph/follow/${player_id}`, undefined, { method: 'PUT' })
  }

  comment(engagement_key: string) {
    const body = this.chance.pick(['Good luck everybody', 'Nobody beats me here', '🏈🏈🏈'])
    const thread = `/social/v2/social/threads/engagement/${encodeURIComponent(engagement_key)}`
    return this.ask(`${thread}/comments`, { body })
  }

  offerParlay(legs: object[]) {
    return this.ask(`${PARLAYS}/parlay/create`, {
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
    const { offers } = await this.ask<{ offers: Offer[] }>(`${PARLAYS}/open`, undefined, { player })
    // The offer's action becomes the last part of the path, so 'make' posts to /parlay/make, and
    // the stake is the full maximum that the offer names.
    const { parlay_id, action, your_max_stake: amount } = this.chance.pick(offers)
    return this.ask(
      `${PARLAYS}/parlay/${action}`,
      { parlay_id, amount, location: HERE },
      { player },
    )
  }

  /** Answers a challenge, or takes an own one back. */
  async settleChallenge() {
    const player = this.anyone()
    // Each pair ties the list to read to a write that fits it: ids from 'sent' are cancelled,
    // those from 'requested' accepted or declined.
    const [list, deed] = this.chance.pick([
      ['requested', `${CHALLENGES}/accept`],
      ['requested', `${CHALLENGES}/decline`],
      ['sent', '/markets/v2/orders/order/cancel'],
    ])
    const { h2h_challenges } = await this.ask<{ h2h_challenges: Challenge[] }>(
      `${CHALLENGES}/${list}`,
      undefined,
      { player },
    )
    const { order_id } = this.chance.pick(h2h_challenges)
    return this.ask(deed, { order_id }, { player })
  }

  join(engagement_key: string, player = this.anyone()) {
    return this.ask(`${CONTESTS}/join`, { engagement_key }, { player })
  }

  /** Outbids whoever holds a square or a side. */
  async bid(engagement_key: string) {
    const player = this.anyone()
    const { detail } = await this.ask<Contest>(
      `${CONTESTS}/entry/${encodeURIComponent(engagement_key)}`,
      undefined,
      { player },
    )
    // The presence of items marks an auction, even if the list is empty; everything else is
    // handled as squares.
    if (detail.items) {
      await this.join(engagement_key, player).catch(() => 'They may be in already.')
      const { calcutta_auction_item_id, current_bid = 0 } = this.chance.pick(detail.items)
      // With a current bid of 40 this sends 45, and with none yet it sends 5.
      const body = { calcutta_auction_item_id, amount: current_bid + 5 }
      return this.ask(`${CONTESTS}/calcutta/bid`, body, { player })
    }
    const { square_v2_id } = this.chance.pick(detail.squares ?? [])
    const player_squares = [{ square_v2_id, amount: this.chance.between(6, 20) }]
    return this.ask(`${CONTESTS}/squares/buy`, { engagement_key, player_squares }, { player })
  }

  /** Somebody's group, with a friend in it. */
  async meet(friend: TestPlayer) {
    const name = `Table ${this.chance.between(100, 999)}`
    const player = this.anyone()
    const { group } = await this.ask<{ group: Group }>(GROUPS, { name }, { player })
    await this.ask(`${GROUPS}/join`, { invite_code: group.invite_code }, { player: friend })
  }

  /** The friend has to leave a group, or it ends. */
  async part(friend: TestPlayer) {
    const player = this.anyone()
    const { groups } = await this.ask<{ groups: Group[] }>(`${GROUPS}/me`, undefined, { player })
    const group = `${GROUPS}/${this.chance.pick(groups).group_id}`
    const ended = this.chance.pick([group, `${group}/members/${friend.player_id}`])
    return this.ask(ended, undefined, { player, method: 'DELETE' })
  }
}
