/** @jest-environment jsdom */
import { act, create, type ReactTestRenderer } from 'react-test-renderer'
import { isSecondPress, PressGuard } from './PressGuard.web'

const page = document.body
/** The control under the pointer. */
let shown: Element
let guard: ReactTestRenderer

beforeAll(() => jest.useFakeTimers())
afterAll(() => jest.useRealTimers())

beforeEach(() => {
  // Otherwise, a press could be the second one after that of an earlier test.
  jest.advanceTimersByTime(60_000)
  // The tests have no layout to look up, so every point of the page belongs to the current
  // control.
  document.elementFromPoint = () => shown
  act(() => {
    guard = create(<PressGuard>{null}</PressGuard>)
  })
})

afterEach(() => {
  // Unmounting aborts the signal that the guard's window listeners are tied to, which removes them
  // all.
  act(() => guard.unmount())
  page.replaceChildren()
})

/** Replaces the control under the pointer. */
function replaceControl(tag = 'button') {
  shown?.remove()
  shown = document.createElement(tag)
  page.append(shown)
  return shown
}

type PressOptions = { x?: number; pointerType?: string; detail?: number }

/** Clicks, and returns whether a control receives the click. */
function press({ x = 100, pointerType = 'mouse', detail = 1 }: PressOptions = {}): boolean {
  const onClick = jest.fn()
  // The guard listens on the window in the capture phase. When it stops a click there, the event
  // doesn't get as far as the body, and this mock isn't called.
  page.addEventListener('click', onClick)
  // A `detail` of 0 stands for a click without a pointer, so no pointer or mouse events come
  // before it.
  for (const name of detail
    ? ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click']
    : ['click']) {
    const event = new MouseEvent(name, {
      bubbles: true,
      cancelable: true,
      detail,
      clientX: x,
      clientY: 50,
    })
    // The guard subtracts `performance.now()` from later time stamps, so both must follow the fake
    // clock.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() })
    // `shown` is read anew for each event. If a listener replaces the control on `pointerup`, the
    // click goes to the new one, as under a real finger.
    shown.dispatchEvent(Object.assign(event, { isPrimary: true, pointerType }))
  }
  page.removeEventListener('click', onClick)
  return onClick.mock.calls.length > 0
}

test.each([
  ['is ignored after 20 ms', 20, {}, false],
  ['is ignored after 250 ms', 250, {}, false],
  ['is ignored after 399 ms', 399, {}, false],
  ['counts after 700 ms, when the player had time to read', 700, {}, true],
  ['is ignored 8 px away from the first one, because the hand may shake', 100, { x: 108 }, false],
  ['counts 20 px away from the first one', 100, { x: 120 }, true],
  [
    'is ignored 20 px away from the first one if a finger makes it',
    100,
    { x: 120, pointerType: 'touch' },
    false,
  ],
  ['counts if a key makes it', 100, { detail: 0 }, true],
])(
  'on a control that the first press has brought there, a second press %s',
  (_promise, afterMs, how, counts) => {
    replaceControl()
    expect(press()).toBe(true)
    replaceControl('a')
    // This also runs the timer in which the guard moves the time of the first press to the end of
    // its task.
    jest.advanceTimersByTime(afterMs)
    expect(press(how)).toBe(counts)
  },
)

test.each([
  ['finger that comes down next to a control', 'touch'],
  ['mouse in the extended press area of a control', 'mouse'],
])('a %s presses that control each time', (_where, pointerType) => {
  replaceControl()
  // The point now belongs to no control, although the events still go to the button. The guard
  // must compare the click with the target of `pointerdown`, or it would drop the touch as moved.
  document.elementFromPoint = () => page
  expect(press({ x: 112, pointerType })).toBe(true)
  jest.advanceTimersByTime(1_000)
  expect(press({ x: 112, pointerType })).toBe(true)
})

test('a second press on the same control counts, and is reported as the second one', () => {
  replaceControl()
  expect(press()).toBe(true)
  jest.advanceTimersByTime(100)
  expect(press()).toBe(true)
  expect(isSecondPress()).toBe(true)
})

test.each([
  ['button', 'Enter', false],
  ['a', 'Enter', false],
  // In a text field, a repeated Enter would submit the form again.
  ['input', 'Enter', false],
  ['textarea', 'Enter', true],
  ['input', ' ', true],
  ['input', 'Backspace', true],
  ['button', 'ArrowRight', true],
])('on a <%s> element, "%s" repeats while the key is held down: %s', (tag, key, goesOn) => {
  const control = replaceControl(tag)
  const heard = jest.fn()
  control.addEventListener('keydown', heard)
  // The first event is the key going down, and the other two are its repeats. So a control hears 3
  // events if repeats pass, and 1 if they are dropped.
  for (const repeat of [false, true, true]) {
    control.dispatchEvent(new KeyboardEvent('keydown', { key, repeat, bubbles: true }))
  }
  expect(heard).toHaveBeenCalledTimes(goesOn ? 3 : 1)
})

/** Presses a key, and returns whether the control may react to it. */
function pressKey(control: Element, key = 'Enter', repeat = false): boolean {
  const event = new KeyboardEvent('keydown', { key, repeat, bubbles: true, cancelable: true })
  Object.defineProperty(event, 'timeStamp', { value: performance.now() })
  // `dispatchEvent` returns false once a listener has called `preventDefault`, which only works
  // because the event is cancelable.
  return control.dispatchEvent(event)
}

test('a double press switches a control once, and a later press switches it back', () => {
  const control = replaceControl()
  const toggle = () =>
    control.setAttribute('aria-pressed', String(control.getAttribute('aria-pressed') !== 'true'))
  control.addEventListener('click', toggle)
  expect(press()).toBe(true)
  jest.advanceTimersByTime(100)
  // The guard stored the state before `toggle` ran. At this `pointerdown`, `aria-pressed` has
  // changed from missing to true, so the press is dropped.
  expect(press()).toBe(false)
  expect(control.getAttribute('aria-pressed')).toBe('true')
  jest.advanceTimersByTime(1_000)
  expect(press()).toBe(true)
  expect(control.getAttribute('aria-pressed')).toBe('false')
})

test.each([
  ['a', false],
  ['img', false],
  ['p', true],
])('a mouse that moves during a press can drag <%s>: %s', (tag, isDragged) => {
  const drag = new Event('dragstart', { bubbles: true, cancelable: true })
  expect(replaceControl(tag).dispatchEvent(drag)).toBe(isDragged)
})

test('a press that began before its control was enabled is ignored, and the next one counts', () => {
  const control = replaceControl()
  control.setAttribute('aria-disabled', 'true')
  // This runs between `pointerdown`, which records the disabled state, and the click, which finds
  // another one.
  control.addEventListener('pointerup', () => control.removeAttribute('aria-disabled'))
  expect(press()).toBe(false)
  // The dropped click has stored the new state, so this press finds nothing changed and counts
  // without any wait.
  expect(press()).toBe(true)
})

test.each([
  ['disabled', () => replaceControl().setAttribute('aria-disabled', 'true')],
  [
    'pressed repeatedly',
    () => {
      replaceControl()
      press()
      // The next press comes 600 ms after this one on an unchanged control. That is less than
      // 1,000 ms, so the guard takes the player to be waiting and allows 1,000 ms to notice a
      // change.
      jest.advanceTimersByTime(600)
    },
  ],
])('a press doesn’t hit what has just replaced a control that was %s', (_how, prepare) => {
  prepare()
  press()
  jest.advanceTimersByTime(600)
  replaceControl()
  // 600 ms have passed since the last press, which is within the longer limit of 1,000 ms. After
  // 600 ms more, 1,200 are over, and the press counts.
  expect(press()).toBe(false)
  jest.advanceTimersByTime(600)
  expect(press()).toBe(true)
})

test('quick presses don’t go on to the control that replaces the first one after its response', () => {
  const control = replaceControl()
  expect(press()).toBe(true)
  // The removed control keeps this attribute. The first dropped press sees it and raises the limit
  // to 1,000 ms, so the presses at 300, 600 and 900 ms are dropped, and the one at 1,200 counts.
  control.setAttribute('aria-disabled', 'true')
  replaceControl()
  const counts = [1, 2, 3, 4].map(() => {
    jest.advanceTimersByTime(300)
    return press()
  })
  expect(counts).toEqual([false, false, false, true])
})

test('a finger doesn’t press a control that has appeared under it since it came down', () => {
  const control = replaceControl()
  control.addEventListener('pointerup', () => replaceControl())
  expect(press({ pointerType: 'touch' })).toBe(false)
  jest.advanceTimersByTime(1_000)
  expect(press({ pointerType: 'touch' })).toBe(true)
})

test('a key that is held down writes nothing into a field that has got the focus since', () => {
  expect(pressKey(replaceControl())).toBe(true)
  // A text area normally accepts a repeated Enter. This one is dropped because the key went down
  // on the button.
  expect(pressKey(replaceControl('textarea'), 'Enter', true)).toBe(false)
})

test.each([
  [300, true],
  [500, false],
])('a key pressed again after %i ms is reported as a second press: %s', (afterMs, isSecond) => {
  const button = replaceControl()
  pressKey(button)
  jest.advanceTimersByTime(afterMs)
  // The key must go down on the same element again. With another target, the guard wouldn't report
  // a second press, however short the time.
  pressKey(button)
  expect(isSecondPress()).toBe(isSecond)
})
