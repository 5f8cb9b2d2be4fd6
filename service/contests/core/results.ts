import type { World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { totalPaid } from './money'
import { isHidden } from './privacy'
import { activeEntries } from './records'

/** A player's result in a settled contest. `cents` is the profit or loss, and always 0 for play money. */
export type Result = { player_id: string; won: boolean; cents: number }

/** Returns the results of everybody who isn't anonymous to `viewer`. Empty until the contest is settled. */
export function resultsOf(world: World, engagement: Engagement, viewer: string): Result[] {
  const { settled, market_type, winnings } = engagement
  if (!settled) return []
  const winners = new Set<string>()
  const contenders = new Map<string, Set<string>>()
  for (const { player_id, entry_id, place, hasNotPlayed } of settled.standings) {
    if (place === 1 && !hasNotPlayed) winners.add(player_id)
    contenders.set(player_id, (contenders.get(player_id) ?? new Set()).add(entry_id))
  }
  return activeEntries(engagement)
    .filter(({ player_id }) => !isHidden(world, engagement, player_id, viewer))
    .map(entry => {
      const { player_id, entry_id, resaleProfit = 0 } = entry
      const won = [...(contenders.get(player_id) ?? new Set()).add(entry_id)]
        .map(id => winnings.get(id) ?? 0)
        .reduce((sum, cents) => sum + cents, 0)
      const cents = market_type === 'FREE' ? 0 : won + resaleProfit - totalPaid(entry)
      return { player_id, won: winners.has(player_id), cents }
    })
}
