/** Two presses within this time are one hasty player: nobody reads a new page and answers it as fast. */
export const DOUBLE_PRESS_MS = 400

/** A mouse stays where it is, but a finger never comes down at the very same point twice. */
const SAME_PLACE_PX = { finger: 24, mouse: 4 }

export type Point = { x: number; y: number }

export const isSamePlace = (one: Point, other: Point, pointer: keyof typeof SAME_PLACE_PX) =>
  Math.hypot(one.x - other.x, one.y - other.y) <= SAME_PLACE_PX[pointer]
