/** Whether the player can swipe to the next and to the previous step. */
export type Ways = { next: boolean; back: boolean }

const SHORTEST_DRAG = 10
const STEEPNESS = 1.2
const FAR_ENOUGH = 50

/** Whether the finger moves vertically rather than horizontally. */
export function isVerticalDrag(across: number, down: number): boolean {
  return Math.abs(down) > SHORTEST_DRAG && Math.abs(down) > STEEPNESS * Math.abs(across)
}

/** Returns how far the content follows the finger. It hardly moves if there is no step in that direction. */
export function dragOffset(down: number, { next, back }: Ways): number {
  const leadsOn = down < 0 ? next : back
  return down * (leadsOn ? 0.4 : 0.1)
}

/** Returns how the step changes when the finger is lifted: 1 is the next step, -1 the previous one. */
export function stepsMoved(down: number, { next, back }: Ways): -1 | 0 | 1 {
  if (down < -FAR_ENOUGH && next) return 1
  return down > FAR_ENOUGH && back ? -1 : 0
}
