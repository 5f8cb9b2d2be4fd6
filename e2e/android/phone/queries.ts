/** Finds and reads what is on the screen. Like a player, it only sees the topmost page or sheet. */
import { screen } from '@testing-library/react-native'
import { areaOf, type Box, flattenBoxes, overlap, shownWindows } from './layout'
import { countLook } from './system/clock'
import { type Style, textOf } from './views'

/** Matches an accessibility label, a test id, or the visible text. */
export type Matcher = string | RegExp

/** The native windows, each with only its topmost screen. */
const visibleWindows = () => shownWindows(screen.UNSAFE_root).map(onTop)

function onTop(box: Box): Box {
  const screens = box.children.filter(({ view }) => view.type === 'RNSScreen')
  const shown = screens.filter(({ view }) => view.props.activityState !== 0).slice(-1)
  return { ...box, children: (screens.length > 0 ? shown : box.children).map(onTop) }
}

/** Only the topmost window receives touches. */
const touchableBoxes = () => flattenBoxes(visibleWindows().slice(-1))

export function find(wanted: Matcher): Box | undefined {
  countLook()
  const boxes = touchableBoxes()
  const fits = (text: unknown) =>
    typeof text === 'string' && (wanted instanceof RegExp ? wanted.test(text) : wanted === text)
  return (
    boxes.find(({ view: { props } }) => fits(props['aria-label'] ?? props.accessibilityLabel)) ??
    boxes.find(({ view }) => fits(view.props.testID)) ??
    boxes.find(({ view }) => view.props.role === 'button' && fits(textOf(view))) ??
    boxes.find(({ view }) => view.type === 'Text' && fits(textOf(view)))
  )
}

const texts = () => touchableBoxes().filter(({ view }) => view.type === 'Text')

/** The texts of the topmost window, separated by " | ". */
export const screenText = () =>
  texts()
    .map(({ view }) => textOf(view))
    .join(' | ')

/**
 * All rendered texts, including those of the pages beneath. These pages are
 * visible while another one slides in.
 */
export const renderedText = () =>
  flattenBoxes(shownWindows(screen.UNSAFE_root))
    .filter(({ view }) => view.type === 'Text')
    .map(({ view }) => textOf(view))
    .join(' | ')

/** The texts that are truncated with an ellipsis. */
export const truncatedTexts = () =>
  texts()
    .filter(({ text }) => text?.isTruncated)
    .map(({ view }) => textOf(view))

/**
 * Whether all texts in a control can be read completely: none is truncated,
 * scrolled away or outside the control.
 */
export function isFullyVisible(wanted: Matcher): boolean {
  const control = find(wanted)
  if (!control) throw new Error(`Not on the screen: ${wanted}\nThere is: ${screenText()}`)
  const visibleArea = overlap(control.visibleArea, areaOf(control))
  return flattenBoxes([control]).every(box => {
    const { left, top, right, bottom } = areaOf(box)
    const fits =
      left > visibleArea.left - 1 &&
      top > visibleArea.top - 1 &&
      right < visibleArea.right + 1 &&
      bottom < visibleArea.bottom + 1
    return !box.text || (fits && !box.text.isTruncated)
  })
}

/** The texts of all views that overflow the content area of their parent. */
export const overflowingTexts = () => visibleWindows().flatMap(overflowingIn)

function overflowingIn({ view, contentRight, children }: Box): string[] {
  // Content that scrolls sideways may be wider than the screen.
  if (view.props.horizontal) return []
  const overflowing = children.filter(
    ({ x, width, style }) => !mayOverflow(style) && x + width > contentRight + 1,
  )
  return [...overflowing.map(each => textOf(each.view)), ...children.flatMap(overflowingIn)]
}

/** Whether the view has an absolute position or a negative margin. Such a view may overflow on purpose. */
const mayOverflow = (style: Style) =>
  style.position === 'absolute' || Object.values(style).some(value => value < 0)

/** The screen orientation that the app requests from the system. */
export function orientation(): string | undefined {
  const screens = flattenBoxes(visibleWindows()).filter(({ view }) => view.type === 'RNSScreen')
  return screens.find(({ view }) => view.props.screenOrientation)?.view.props.screenOrientation
}
