/** Operates the simulated phone: opens the app, taps, types, and waits for the result. */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native'
import { ExpoRoot } from 'expo-router'
import { DeviceEventEmitter, Dimensions } from 'react-native'
import type { ReactTestInstance } from 'react-test-renderer'
import { device } from './device'
import { type Box, flattenBoxes, layoutIsReady, PIXELS_PER_DP, shownWindows } from './layout'
import { find, type Matcher, screenText } from './queries'
import { pause, resumeTimers, stopTimers } from './system/clock'
import { notificationTap } from './system/expoModules'
import { textOf, type Untyped, type View } from './views'

/** Long, because tests are slow on a busy machine. */
const MAX_WAIT_MS = 120_000

/**
 * A layout that still changes after this many updates is oscillating between two states. A time limit
 * wouldn't tell that apart from a slow machine.
 */
const MAX_LAYOUT_CHANGES = 200

/** Opens the app at a URL. `routes` is the folder with the routes: the app's own, or the gallery's. */
export async function openApp(url = '/', routes = 'routes') {
  const window = { ...device.screen, scale: PIXELS_PER_DP, fontScale: device.fontScale }
  Dimensions.set({ window, screen: window })
  await layoutIsReady
  const { default: routesIn } = jest.requireActual(
    'expo-router/build/testing-library/require-context-ponyfill',
  )
  render(<ExpoRoot context={routesIn(`${__dirname}/../../../${routes}`)} location={url} />)
  await waitForLayout()
}

/** Lets the app run until its layout no longer changes. */
async function waitForLayout(ms = 200) {
  const start = Date.now()
  let changes = 0
  for (let quiet = 0; Date.now() < start + ms || quiet < 2; quiet += 1) {
    await act(() => pause(40))
    await act(async () => {
      const changed = reportSizes(shownWindows(screen.UNSAFE_root))
      if (changed.length === 0) return
      quiet = -1
      changes += 1
      if (changes > MAX_LAYOUT_CHANGES)
        throw new Error(`The layout never comes to rest: ${describeBoxes(changed)}`)
    })
  }
}

const describeBoxes = (boxes: Box[]) =>
  boxes.map(({ view, width, height }) => `${width} × ${height} “${textOf(view)}”`).join(', ')

const reportedSizes = new WeakMap<View, string>()

/** Calls `onLayout` and `onContentSizeChange` of the views whose size has changed, and returns these views. */
function reportSizes(windows: Box[]): Box[] {
  const resized = flattenBoxes(windows).filter(({ view, left, top, width, height, children }) => {
    const content = children.at(-1)
    const size = [left, top, width, height, content?.width, content?.height].join()
    const isNew = reportedSizes.get(view) !== size
    reportedSizes.set(view, size)
    return isNew && (view.props.onLayout || view.props.onContentSizeChange)
  })
  for (const { view, left: x, top: y, width, height, children } of resized) {
    view.props.onLayout?.({ nativeEvent: { layout: { x, y, width, height } }, persist() {} })
    const content = children.at(-1)
    if (content) view.props.onContentSizeChange?.(content.width, content.height)
  }
  return resized
}

/**
 * Waits until every request has a response and the app has rendered it. The option leaves time for retries of
 * failed requests.
 */
export async function waitForResponses({ againAfterMs = 0 } = {}) {
  if (againAfterMs > 0) {
    await waitForResponses()
    await act(() => pause(againAfterMs))
  }
  do await waitForLayout()
  while (device.pendingRequests.size > 0)
}

/** Waits until a text or control is on the screen. */
export async function see(wanted: Matcher, timeoutMs?: number): Promise<Box> {
  return await waitFor(wanted, () => true, timeoutMs)
}

/**
 * Waits until the texts on the screen match. The pattern may span several of
 * them, which are separated by " | ".
 */
export async function seeText(pattern: RegExp, timeoutMs = MAX_WAIT_MS) {
  for (const end = Date.now() + timeoutMs; !pattern.test(screenText()); ) {
    if (Date.now() > end) throw new Error(`Not to be read: ${pattern}\nThere is: ${screenText()}`)
    await waitForLayout()
  }
}

/** Waits until a text or control is no longer on the screen. */
export async function seeGone(wanted: Matcher) {
  for (const end = Date.now() + MAX_WAIT_MS; find(wanted); ) {
    if (Date.now() > end) throw new Error(`Still on the screen: ${wanted}`)
    await waitForLayout()
  }
}

async function waitFor(
  wanted: Matcher,
  isReady: (view: View) => boolean,
  timeoutMs = MAX_WAIT_MS,
): Promise<Box> {
  for (const end = Date.now() + timeoutMs; Date.now() < end; ) {
    const box = find(wanted)
    if (box && isReady(box.view)) return box
    await waitForLayout()
  }
  throw new Error(`Not on the screen: ${wanted}\nThere is: ${screenText()}`)
}

async function findEnabled(wanted: Matcher): Promise<ReactTestInstance> {
  const { view } = await waitFor(wanted, ({ props }) => !props.accessibilityState?.disabled)
  const isView = (node: Untyped) => node._fiber.stateNode === view
  return screen.UNSAFE_root.find(node => typeof node.type === 'string' && isView(node))
}

export async function tap(wanted: Matcher) {
  await userEvent.press(await findEnabled(wanted))
  await waitForLayout()
}

export async function type(wanted: Matcher, text: string) {
  fireEvent.changeText(await findEnabled(wanted), text)
  await waitForLayout()
}

/** Drags the thumb of a swipe control all the way. `whileHeld` runs while the player holds it. */
export async function swipe(wanted: Matcher, whileHeld?: () => Promise<unknown>) {
  const { x, width } = await see(wanted)
  let node: ReactTestInstance | null = await findEnabled(wanted)
  while (node && !node.props.gesture) node = node.parent
  const { config, handlers } = node?.props.gesture ?? {}
  if (!config?.enabled) throw new Error(`${wanted} can't be swiped`)
  await act(async () => handlers.onBegin({ absoluteX: x }))
  await whileHeld?.()
  await act(async () => {
    handlers.onUpdate({ absoluteX: x + width })
    handlers.onEnd({ absoluteX: x + width }, true)
  })
  await waitForLayout()
}

/** Presses the system's back button. The topmost sheet handles it, or else the app's latest listener. */
export async function goBack() {
  const top = shownWindows(screen.UNSAFE_root).at(-1)
  await act(async () => {
    if (top?.view.props.onRequestClose) top.view.props.onRequestClose()
    else DeviceEventEmitter.emit('hardwareBackPress')
  })
  await waitForLayout(400)
}

/** Switches to another app and back. The phone's clock moves on by these minutes. */
export async function switchAppAndBack({ minutes = 0 } = {}) {
  await act(async () => DeviceEventEmitter.emit('appStateDidChange', { app_state: 'background' }))
  stopTimers(minutes * 60_000)
  await waitForLayout(400)
  await act(async () => {
    DeviceEventEmitter.emit('appStateDidChange', { app_state: 'active' })
    resumeTimers()
  })
  await waitForLayout(400)
}

let pushCount = 0

/** Taps a push notification while the app is open. */
export async function tapPush(pathname: string) {
  pushCount += 1
  const push = { notification_id: String(pushCount), link: { pathname } }
  await emitToApp('onDidReceiveNotificationResponse', notificationTap(push, `push ${pushCount}`))
}

/** Opens the app with a deep link, as if the player had pressed it in another app. */
export const followLink = (url: string) => emitToApp('url', { url })

async function emitToApp(event: string, details: object) {
  await act(async () => DeviceEventEmitter.emit(event, details))
  await waitForLayout(400)
}
