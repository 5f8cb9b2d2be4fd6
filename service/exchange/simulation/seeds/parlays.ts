import { ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { americanOdds } from '../../core/markets/odds'
import { createParlay, joinParlay, type NewParlay } from '../../core/parlays'
import { publish } from '../../core/publish'
import { bestOffer } from '../../core/trading/book'
import { contestedPairs } from './contested'

type Offer = [legs: number, offered: number, rest: Partial<NewParlay>]

/** The rival's offers, with amounts in cents: on all legs or against them, with real money or for practice. */
const OFFERS: Offer[] = [
  [3, 20_00, { name: 'Sunday treble' }],
  [2, 60_00, { side: 'maker' }],
  [4, 25_00, { market_type: 'FREE' }],
  [2, 50_00, { side: 'maker', market_type: 'FREE' }],
]

/** Creates parlays that the player can join, one that the player offers, and one that the player has joined. */
export function seedParlays(world: World, player_id: string, rival: string) {
  const legs = ofType(world, 'team')
    .filter(({ status }) => status === 'scheduled')
    .flatMap(game => contestedPairs(world, game)[0]?.outcomes[0] ?? [])
    .map(outcome => ({ key: outcome.key, odds: americanOdds((bestOffer(outcome) ?? 50) / 100) }))
  let next = 0
  const offer = (owner: string, [count, offered, rest]: Offer) =>
    createParlay(world, owner, {
      legs: Array.from({ length: count }, () => legs[next++ % legs.length]).flatMap(
        leg => leg ?? [],
      ),
      offered,
      side: 'taker',
      name: '',
      market_type: 'FOR_MONEY',
      ...rest,
    })
  publish(world, () => {
    for (const terms of OFFERS) offer(rival, terms)
    offer(player_id, [2, 10_00, {}])
    const agreed = offer(rival, [3, 200_00, { side: 'maker' }])
    joinParlay(world, player_id, agreed.parlay_id, { side: 'taker', amount: 5_00 })
  })
}
