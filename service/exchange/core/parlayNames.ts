/*
 * Titles a parlay by its name, or "2-Leg Parlay" if that's empty.
 */
import type { Parlay } from '../state'

export function parlayTitle({ name, legs }: Pick<Parlay, 'name' | 'legs'>): string {
  return name || `${legs.length}-Leg Parlay`
}
