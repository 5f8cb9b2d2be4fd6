import { hashToFraction } from '@quorvex/service/world'

/**
 * Background colours, dark enough for a white emblem. Their number is a prime, because the ids
 * of a league's teams are a fixed distance apart: neighbouring teams, which play each other
 * first, never get the same colour.
 */
const PRIMARY_COLORS = [
  '#1D3F72',
  '#B3262E',
  '#1B7A43',
  '#5E3AA6',
  '#C2491A',
  '#0B7285',
  '#7C1F3B',
  '#2563C9',
  '#333B47',
  '#8A5A00',
  '#9C2C77',
  '#2F5233',
  '#6B4A2B',
]
const ACCENTS = ['#F5B83D', '#8CCBF5', '#F4F6F9', '#FF9B7A', '#9FE3B8', '#CDB8F7']

export function teamColors(team_id: string): { primary: string; accent: string } {
  const primary =
    PRIMARY_COLORS[Number(team_id) % PRIMARY_COLORS.length] ??
    pickBySeed(PRIMARY_COLORS, team_id, 'field')
  return { primary, accent: pickBySeed(ACCENTS, team_id, 'accent') }
}

/** Picks an item by the hash of the seed. Choices for different aspects of the same seed are independent. */
export function pickBySeed<Item>(from: readonly Item[], seed: string, aspect: string): Item {
  return from[Math.floor(hashToFraction(`${aspect}:${seed}`) * from.length)] as Item
}
