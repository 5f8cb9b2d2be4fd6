import type { PlayerPropRow } from '@quorvex/exchange/games'

const MAX_WITHOUT_OFFERS = 6

/** Returns the athletes that a market shows at first: those with offers, or else the first few. */
export function initialAthletes(athletes: PlayerPropRow[]): PlayerPropRow[] {
  const liquid = athletes.filter(({ over, under }) => over.liquid || under.liquid)
  return liquid.length > 0 ? liquid : athletes.slice(0, MAX_WITHOUT_OFFERS)
}
