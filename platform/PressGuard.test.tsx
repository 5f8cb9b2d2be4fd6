/*
 * Checks which touches the guard lets through, with plain objects standing in for real views. The
 * cases call the touch handlers of the rendered root directly, and may end a swipe or change the
 * page between two touches. The guard's last press lives in module state that outlasts a render,
 * so each case moves the shared clock on by 10 seconds before its first touch.
 */
import { render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { isSecondPress, PressGuard } from './PressGuard'

let mockPage = '/markets'
jest.mock('expo-router', () => ({ usePathname: () => mockPage }))

type Box = [left: number, top: number, width: number, height: number]

/** A mock of the part of a view that the guard uses. */
function view([left, top, width, height]: Box, parentElement: object | null = null) {
  const box = { left, top, width, height, right: left + width, bottom: top + height }
  return { parentElement, isConnected: true, getBoundingClientRect: () => box }
}

const screenView = view([0, 0, 400, 800])
const list = view([0, 100, 400, 600], screenView)
/**
 * `title` lies in this button, which lies in `list`. A press on either one therefore finds the
 * pressed element or its ancestors again in the other's path.
 */
const button = view([20, 600, 360, 50], list)
const title = view([150, 610, 100, 30], button)
const neighbour = view([205, 600, 40, 50], list)
/**
 * At 40 by 40, this is within the guard's limit of 64 for an icon button. The 360 wide `button`
 * isn't.
 */
const heart = view([180, 600, 40, 40], list)
const sheet = view([0, 300, 400, 500])

const gone = (part: ReturnType<typeof view>) => ({ ...part, isConnected: false })

/** The start time of the current test case. It is so late that the presses of earlier cases don't count. */
let now = 0

function touch(target: object, at: number, pageX = 200) {
  const nativeEvent = { pageX, pageY: 620, timestamp: now + at, touches: [{}] }
  // The handler returns true to capture a touch, so the negated result is true when the press
  // reaches the control.
  return !screen.root.props.onStartShouldSetResponderCapture({ target, nativeEvent })
}

test.each([
  ['counts on the same control', title, title, 100, true],
  ['counts on another part of the same control', title, button, 100, true],
  [
    'counts on a button whose icon the first press has replaced',
    gone(view([185, 605, 30, 30], heart)),
    heart,
    100,
    true,
  ],
  [
    'counts on a control next to the first one',
    view([160, 600, 42, 50], list),
    neighbour,
    100,
    true,
  ],
  [
    'is ignored on a sheet that the first press has opened',
    title,
    view([150, 610, 90, 30], sheet),
    100,
    false,
  ],
  [
    'is ignored on a control that has replaced the first one',
    gone(title),
    view([20, 600, 360, 50], list),
    100,
    false,
  ],
  ['counts as soon as the player had time to read what has changed', gone(title), sheet, 600, true],
])('a second press at the same place %s', (_promise, first, second, afterMs, counts) => {
  render(
    <PressGuard>
      <Text>The app</Text>
    </PressGuard>,
  )
  now += 10_000
  expect(touch(first, 0)).toBe(true)
  // This is 6 px beside the first touch at 200. `neighbour` starts at 205, so it contains this
  // point but not the first one, and may have been there all along.
  expect(touch(second, afterMs, 206)).toBe(counts)
  expect(isSecondPress({ touches: [] })).toBe(afterMs === 100)
  // The press of a key has no `touches`.
  expect(isSecondPress({})).toBe(false)
})

test('an ignored press does not extend the time in which further presses are ignored', () => {
  render(
    <PressGuard>
      <Text>The app</Text>
    </PressGuard>,
  )
  now += 10_000
  const nextRow = view([20, 600, 360, 50], list)
  expect(touch(gone(title), 0)).toBe(true)
  // All three times are measured from the press at 0. If the dropped press at 300 restarted the
  // clock, the one at 450 would come only 150 ms later and be dropped too.
  expect([150, 300, 450].map(at => touch(nextRow, at))).toEqual([false, false, true])
})

test('a press right after a swipe counts, on the control that the swipe has brought there', () => {
  render(
    <PressGuard>
      <Text>The app</Text>
    </PressGuard>,
  )
  now += 10_000
  expect(touch(title, 0)).toBe(true)
  screen.root.props.onTouchEnd({ nativeEvent: { pageX: 200, pageY: 400 } })
  expect(touch(view([20, 600, 360, 50], list), 200)).toBe(true)
})

test('a second press is ignored while the last page is still visible after a navigation', () => {
  const app = () => (
    <PressGuard>
      <Text>The app</Text>
    </PressGuard>
  )
  const { rerender } = render(app())
  now += 10_000
  expect(touch(title, 0)).toBe(true)
  mockPage = '/markets/7'
  rerender(app())
  // `title` is still connected and in the same place, so only the changed page makes the guard
  // drop this press.
  expect(touch(title, 100)).toBe(false)
})
