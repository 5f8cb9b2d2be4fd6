/**
 * Lays out what React has drawn as a phone does. The test renderer alone has no sizes, and the app
 * waits for some before it draws more.
 */
import { StyleSheet } from 'react-native'
import {
  type Config,
  Direction,
  Edge,
  Errata,
  loadYoga,
  MeasureMode,
  type Node,
  type Yoga,
} from 'yoga-layout/load'
import { device } from './device'
import { type SetText, setText } from './text'
import { allViews, type Style, styleOf, type View, viewOf } from './views'
import { applyStyle } from './yogaStyle'

export const PIXELS_PER_DP = 2.625

export type Size = { width: number; height: number }
type Area = { left: number; top: number; right: number; bottom: number }
export type Box = Size & {
  view: View
  style: Style
  /** In the window. */
  x: number
  y: number
  /** In the parent. */
  left: number
  top: number
  text?: SetText
  /** How far the content may reach to the right, in the window. */
  contentEnd: number
  /** What lies outside, such as what is scrolled away, isn't drawn. */
  sight: Area
  children: Box[]
}

let yoga: Yoga
let config: Config
export const layoutIsReady = loadYoga().then(loaded => {
  yoga = loaded
  config = yoga.Config.create()
  config.setPointScaleFactor(PIXELS_PER_DP)
  config.setErrata(Errata.All)
})

const FILLED = { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 }

/** What these views bring along, under the style that they are given. */
const OWN_STYLE: Record<string, object> = {
  RNSScreenStack: { flex: 1 },
  RNSScreenContainer: { flex: 1 },
  RNSScreen: FILLED,
  RNSScreenContentWrapper: FILLED,
  KeyboardProvider: { flex: 1 },
  RCTScrollView: { flexGrow: 1, flexShrink: 1, overflow: 'scroll' },
  RCTRefreshControl: { display: 'none' },
  StatusBar: { display: 'none' },
  ActivityIndicator: { width: 20, height: 20 },
}

type Draft = { node: Node; view: View; style: Style; children: Draft[] }

const isText = ({ type }: View) => type === 'Text' || type === 'TextInput'
const isScroller = ({ type }: View) => type === 'RCTScrollView'

/** Sheets go to `sheets`: each has a window of its own. */
function draft(view: View, sheets: View[], given: object = {}): Draft {
  const node = yoga.Node.create(config)
  const style = { ...OWN_STYLE[view.type], ...given, ...styleOf(view) }
  applyStyle(node, style)
  if (isText(view)) node.setMeasureFunc((room, mode) => measureText(view, room, mode))

  const children = insideOf(view).flatMap(child => {
    if ('text' in child || child.isHidden) return []
    if (child.type === 'Modal') {
      sheets.push(child)
      return []
    }
    const isContent = isScroller(view) && child.type === 'View'
    return draft(child, sheets, isContent ? contentStyle(view) : {})
  })
  children.forEach((child, at) => void node.insertChild(child.node, at))
  return { node, view, style, children }
}

const insideOf = (view: View) =>
  isText(view) || view.type.startsWith('RNSVG') ? [] : view.children

const contentStyle = ({ props }: View) => ({
  flexDirection: props.horizontal ? 'row' : 'column',
  ...StyleSheet.flatten(props.contentContainerStyle),
})

function measureText(view: View, room: number, mode: MeasureMode): Size {
  const isOneLine = view.type === 'TextInput' && !view.props.multiline
  const isFree = mode === MeasureMode.Undefined || isOneLine
  const { width, height } = setText(view, isFree ? Number.POSITIVE_INFINITY : room)
  return { width: mode === MeasureMode.Exactly ? room : Math.min(width, room), height }
}

const scrolled = new WeakMap<View, { x: number; y: number }>()

export function scrollView(view: View, { x = 0, y = 0 }: { x?: number; y?: number }) {
  latest = undefined
  scrolled.set(view, { x, y })
}

type Place = { x: number; y: number; sight: Area }

export const areaOf = ({ x, y, width, height }: Size & { x: number; y: number }): Area => ({
  left: x,
  top: y,
  right: x + width,
  bottom: y + height,
})

export const overlap = (one: Area, other: Area): Area => ({
  left: Math.max(one.left, other.left),
  top: Math.max(one.top, other.top),
  right: Math.min(one.right, other.right),
  bottom: Math.min(one.bottom, other.bottom),
})

function measured({ node, view, style, children }: Draft, parent?: Place): Box {
  const { left, top, width, height } = node.getComputedLayout()
  const [x, y] = [(parent?.x ?? 0) + left, (parent?.y ?? 0) + top]
  const own = areaOf({ x, y, width, height })
  const sight = parent?.sight ?? own

  const content = children.at(-1)?.node.getComputedLayout() ?? { width, height }
  const { x: right, y: down } = scrolled.get(view) ?? { x: 0, y: 0 }
  const insideX = x - Math.min(right, Math.max(0, content.width - width))
  const insideY = y - Math.min(down, Math.max(0, content.height - height))
  const inside = {
    x: insideX,
    y: insideY,
    sight: /hidden|scroll/.test(style.overflow) ? overlap(sight, own) : sight,
  }
  const rightEdge = node.getComputedPadding(Edge.Right) + node.getComputedBorder(Edge.Right)
  return {
    ...{ view, style, x, y, left, top, width, height, sight },
    contentEnd: x + width - rightEdge,
    text: isText(view) ? setText(view, width + 0.5) : undefined,
    children: children.map(child => measured(child, inside)),
  }
}

function layOut(view: View, sheets: View[], room?: Size): Box {
  const root = draft(view, sheets)
  root.node.calculateLayout(room?.width, room?.height, Direction.LTR)
  const box = measured(root)
  root.node.freeRecursive()
  return box
}

const opened = new WeakMap<View, number>()
let openedSoFar = 0

let drawings = 0

/** React tells its tools of each drawing once it is done. */
Object.assign(Reflect.get(globalThis, '__REACT_DEVTOOLS_GLOBAL_HOOK__'), {
  isDisabled: false,
  supportsFiber: true,
  inject: () => 1,
  onCommitFiberRoot: () => {
    drawings += 1
  },
})

let latest: { isOf: string; windows: Box[] } | undefined

/** The same for whoever looks from outside: while nothing is drawn, nothing is laid out anew. */
export function shownWindows(reference: unknown): Box[] {
  const isOf = JSON.stringify([drawings, device.screen, device.letters])
  if (latest?.isOf !== isOf) latest = { isOf, windows: layOutWindows(allViews(reference)) }
  return latest.windows
}

/**
 * Each native window with all that is in it: the app's own, and above every page of it the open sheets,
 * the newest on top.
 */
export function layOutWindows(views: View['children']): Box[] {
  const sheets: View[] = []
  const own = layOut(windowWith(views), sheets, device.screen)
  const above: { box: Box; age: number }[] = []
  // What is in a sheet may open another one.
  for (const sheet of sheets) {
    const age = opened.get(sheet) ?? openedSoFar++
    opened.set(sheet, age)
    const window = windowWith(sheet.children, sheet.props.onRequestClose)
    above.push({ box: layOut(window, sheets, device.screen), age })
  }
  return [own, ...above.sort((one, other) => one.age - other.age).map(({ box }) => box)]
}

const windowWith = (children: View['children'], onRequestClose?: () => void): View => ({
  type: 'Window',
  props: { style: device.screen, onRequestClose },
  isHidden: false,
  children,
})

export function everyBox(boxes: Box[]): Box[] {
  return boxes.flatMap(box => [box, ...everyBox(box.children)])
}

/** Lays out all that is drawn around a reference, and finds each view there. */
export function layOutAround(reference: unknown): (reference: unknown) => Box {
  const boxes = everyBox(layOutWindows(allViews(reference)))
  return wanted => {
    const box = boxes.find(({ view }) => view === viewOf(wanted))
    if (!box) throw new Error('The view is not on the screen')
    return box
  }
}

/** A view by itself, as wide as its own style says. */
export const layOutAlone = (reference: unknown): Box => layOut(viewOf(reference), [])
