export type SportsState = Record<string, never>

export function noSports(): SportsState {
  return {}
}
