import type { PlayerPropRow } from '@quorvex/exchange/games'

const SHOWN_WITHOUT_OFFERS = 6

/** Whom a market shows at first: those who can be traded now, else a few. */
export function shownAthletes(athletes: PlayerPropRow[]): PlayerPropRow[] {
  const liquid = athletes.filter(({ over, under }) => over.liquid || under.liquid)
  return liquid.length > 0 ? liquid : athletes.slice(0, SHOWN_WITHOUT_OFFERS)
}
