/*
 * Checks the limits at which a touch becomes a vertical drag, and how a drag moves the content and
 * the step.
 */
import { getContentOffset, getStepChange, isVerticalDrag } from './swipe'

test.each([
  [0, -10, false],
  [0, -11, true],
  [17, 20, false],
  [17, 21, true],
])('moving by %d horizontally and %d vertically drags the step: %s', (across, down, drags) => {
  expect(isVerticalDrag(across, down)).toBe(drags)
})

// A possible direction follows 0.4 of the drag, a blocked one 0.1. A drag of 50 changes nothing,
// while 51 goes back a step.
test.each([
  [-100, { next: true, back: false }, -40, 1],
  [-100, { next: false, back: true }, -10, 0],
  [-50, { next: true, back: true }, -20, 0],
  [51, { next: true, back: true }, 20.4, -1],
  [51, { next: true, back: false }, 5.1, 0],
])(
  'a drag by %d with the possible directions %j moves the content by %d and the step by %d',
  (down, directions, offset, steps) => {
    expect(getContentOffset(down, directions)).toBeCloseTo(offset)
    expect(getStepChange(down, directions)).toBe(steps)
  },
)
