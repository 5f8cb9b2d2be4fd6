/*
 * Collects short texts about a game for a single line of its header. Each fact is either a text or
 * something falsy, and the last step keeps the texts in their fixed order.
 */
import type { SportsEvent } from '@quorvex/api'
import { tidy } from '@quorvex/exchange/schedule'
import { formatMoney } from '@quorvex/ui'

/** Lists the venue, broadcaster and weather of a game, and how much can be traded on it. */
export function gameFacts(event: SportsEvent | undefined, liquidity: number | undefined): string[] {
  // Lets every fact be read without further checks when the event or its info is missing.
  const { venue, broadcast, weather } = event?.info ?? {}
  // A state is shown only along with a city.
  const place = venue?.city && [venue.city, venue.state].filter(Boolean).join(', ')
  const weatherText = tidy(weather?.condition)
  // Amounts below 1 are left out further down, so a missing one counts as none.
  const dollars = liquidity ?? 0
  const facts = [
    venue?.name && [venue.name, place].filter(Boolean).join(' · '),
    tidy(broadcast?.network),
    weatherText && (weather?.temp ? `${weatherText}, ${Math.round(weather.temp)}°` : weatherText),
    dollars >= 1 && `${formatLiquidity(dollars)} available to trade`,
  ]
  // An empty array adds nothing to the result, so this drops missing facts and leaves the type
  // string[].
  return facts.flatMap(fact => fact || [])
}

function formatLiquidity(dollars: number): string {
  return formatMoney(Math.round(dollars), { compact: true, hideZeroCents: true })
}
