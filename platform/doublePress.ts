/**
 * Two presses within this time count as a double press, because nobody can read a new page and respond to it
 * as fast.
 */
export const DOUBLE_PRESS_MS = 400

/**
 * The greatest distance between two presses at the same place. Fingers never hit exactly the same point twice,
 * and an unsteady hand moves the mouse a little.
 */
const SAME_PLACE_PX = { finger: 24, mouse: 12 }

export type Point = { x: number; y: number }

export const isSamePlace = (one: Point, other: Point, pointer: keyof typeof SAME_PLACE_PX) =>
  Math.hypot(one.x - other.x, one.y - other.y) <= SAME_PLACE_PX[pointer]
