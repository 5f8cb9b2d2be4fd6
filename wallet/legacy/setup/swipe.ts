/** Where the player may swipe to from here. */
export type Ways = { next: boolean; back: boolean }

const SHORTEST_DRAG = 10
const STEEPNESS = 1.2
const FAR_ENOUGH = 50

/** A finger that moves up or down, rather than across. */
export function isVerticalDrag(across: number, down: number): boolean {
  return Math.abs(down) > SHORTEST_DRAG && Math.abs(down) > STEEPNESS * Math.abs(across)
}

/** The content follows the finger, and hardly where there is nowhere to go. */
export function dragOffset(down: number, { next, back }: Ways): number {
  const leadsOn = down < 0 ? next : back
  return down * (leadsOn ? 0.4 : 0.1)
}

/** How many steps a finger that lets go here has moved: one on, one back or none. */
export function stepsMoved(down: number, { next, back }: Ways): -1 | 0 | 1 {
  if (down < -FAR_ENOUGH && next) return 1
  return down > FAR_ENOUGH && back ? -1 : 0
}
