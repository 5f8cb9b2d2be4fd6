import type { Parlay } from '../state'

export function parlayTitle({ name, legs }: Pick<Parlay, 'name' | 'legs'>): string {
  return name || `${legs.length}-Leg Parlay`
}

/** "Over 45.5" alone doesn't say of which game. */
export function legTitle({ outcome }: Parlay['legs'][number]): string {
  const { title, pair } = outcome
  return title.includes(pair.contest.title) ? title : `${title} · ${pair.contest.title}`
}
