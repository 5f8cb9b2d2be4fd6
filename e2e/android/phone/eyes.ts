/** Looks at the screen as a player does: at what lies on top. */
import { screen } from '@testing-library/react-native'
import { areaOf, type Box, everyBox, overlap, shownWindows } from './layout'
import { noteLook } from './system/clock'
import { type Style, textOf } from './views'

/** By what a screen reader says, by test id, or by the words. */
export type Wanted = string | RegExp

/** The native windows, each without the screens that lie beneath others. */
const windows = () => shownWindows(screen.UNSAFE_root).map(onTop)

function onTop(box: Box): Box {
  const screens = box.children.filter(({ view }) => view.type === 'RNSScreen')
  const shown = screens.filter(({ view }) => view.props.activityState !== 0).slice(-1)
  return { ...box, children: (screens.length > 0 ? shown : box.children).map(onTop) }
}

/** What can be touched is in the topmost window alone. */
const inReach = () => everyBox(windows().slice(-1))

export function find(wanted: Wanted): Box | undefined {
  noteLook()
  const boxes = inReach()
  const fits = (text: unknown) =>
    typeof text === 'string' && (wanted instanceof RegExp ? wanted.test(text) : wanted === text)
  return (
    boxes.find(({ view: { props } }) => fits(props['aria-label'] ?? props.accessibilityLabel)) ??
    boxes.find(({ view }) => fits(view.props.testID)) ??
    boxes.find(({ view }) => view.props.role === 'button' && fits(textOf(view))) ??
    boxes.find(({ view }) => view.type === 'Text' && fits(textOf(view)))
  )
}

const texts = () => inReach().filter(({ view }) => view.type === 'Text')

/** All that can be read. */
export const words = () =>
  texts()
    .map(({ view }) => textOf(view))
    .join(' | ')

/** All that is drawn, also on the pages beneath: there it shows while the one above slides in. */
export const drawnWords = () =>
  everyBox(shownWindows(screen.UNSAFE_root))
    .filter(({ view }) => view.type === 'Text')
    .map(({ view }) => textOf(view))
    .join(' | ')

/** The texts that end in an ellipsis. */
export const cutWords = () =>
  texts()
    .filter(({ text }) => text?.isCut)
    .map(({ view }) => textOf(view))

/** Whether all that a control says can be read: nothing of it is cut, scrolled away or outside the control. */
export function isWhole(wanted: Wanted): boolean {
  const control = find(wanted)
  if (!control) throw new Error(`Not on the screen: ${wanted}\nThere is: ${words()}`)
  const room = overlap(control.sight, areaOf(control))
  return everyBox([control]).every(box => {
    const { left, top, right, bottom } = areaOf(box)
    const fits =
      left > room.left - 1 &&
      top > room.top - 1 &&
      right < room.right + 1 &&
      bottom < room.bottom + 1
    return !box.text || (fits && !box.text.isCut)
  })
}

/** What runs into or out of the padding around it. */
export const spilledWords = () => windows().flatMap(spills)

function spills({ view, contentEnd, children }: Box): string[] {
  // What scrolls sideways may be wider than the screen.
  if (view.props.horizontal) return []
  const own = children.filter(
    ({ x, width, style }) => !isPlacedFreely(style) && x + width > contentEnd + 1,
  )
  return [...own.map(each => textOf(each.view)), ...children.flatMap(spills)]
}

/** By itself, or by a negative margin. */
const isPlacedFreely = (style: Style) =>
  style.position === 'absolute' || Object.values(style).some(value => value < 0)

/** How the app lets the device be held. */
export function orientation(): string | undefined {
  const screens = everyBox(windows()).filter(({ view }) => view.type === 'RNSScreen')
  return screens.find(({ view }) => view.props.screenOrientation)?.view.props.screenOrientation
}
