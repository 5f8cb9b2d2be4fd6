/** Whether the player can swipe to the next and to the previous step. */
export type SwipeDirections = { next: boolean; back: boolean }

const MIN_DRAG = 10
const MIN_SLOPE = 1.2
const MIN_SWIPE = 50

/** Whether the finger moves vertically rather than horizontally. */
export function isVerticalDrag(across: number, down: number): boolean {
  return Math.abs(down) > MIN_DRAG && Math.abs(down) > MIN_SLOPE * Math.abs(across)
}

/** Returns how far the content follows the finger. It hardly moves if there is no step in that direction. */
export function getContentOffset(down: number, { next, back }: SwipeDirections): number {
  const canMove = down < 0 ? next : back
  return down * (canMove ? 0.4 : 0.1)
}

/** Returns how the step changes when the finger is lifted: 1 is the next step, -1 the previous one. */
export function getStepChange(down: number, { next, back }: SwipeDirections): -1 | 0 | 1 {
  if (down < -MIN_SWIPE && next) return 1
  return down > MIN_SWIPE && back ? -1 : 0
}
