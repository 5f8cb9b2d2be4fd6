/**
 * Computes the layout of the rendered views, as a phone would. React's test renderer has no layout, and the
 * app renders some of its content only when it knows certain sizes.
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
import { layOutText, type TextLayout } from './text'
import { rootViews, type Style, styleOf, type View, viewOf } from './views'
import { applyStyle } from './yogaStyle'

export const PIXELS_PER_DP = 2.625

export type Size = { width: number; height: number }
type Area = { left: number; top: number; right: number; bottom: number }
export type Box = Size & {
  view: View
  style: Style
  /** Position in the window. */
  x: number
  y: number
  /** Position in the parent. */
  left: number
  top: number
  text?: TextLayout
  /** The right edge of the content area, inside the padding and border. Position in the window. */
  contentRight: number
  /**
   * The part of the window in which the view can be seen. Its ancestors clip the rest, such
   * as content that is scrolled away.
   */
  visibleArea: Area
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

const FILL_PARENT = { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 }

/** Default styles of native views. The view's own `style` overrides them. */
const DEFAULT_STYLES: Record<string, object> = {
  RNSScreenStack: { flex: 1 },
  RNSScreenContainer: { flex: 1 },
  RNSScreen: FILL_PARENT,
  RNSScreenContentWrapper: FILL_PARENT,
  KeyboardProvider: { flex: 1 },
  RCTScrollView: { flexGrow: 1, flexShrink: 1, overflow: 'scroll' },
  RCTRefreshControl: { display: 'none' },
  StatusBar: { display: 'none' },
  ActivityIndicator: { width: 20, height: 20 },
}

type LayoutNode = { node: Node; view: View; style: Style; children: LayoutNode[] }

const isText = ({ type }: View) => type === 'Text' || type === 'TextInput'
const isScroller = ({ type }: View) => type === 'RCTScrollView'

/**
 * Creates the layout nodes of a view and its children. Sheets are added to `sheets` instead,
 * because each has a window of its own.
 */
function createNodes(view: View, sheets: View[], parentStyle: object = {}): LayoutNode {
  const node = yoga.Node.create(config)
  const style = { ...DEFAULT_STYLES[view.type], ...parentStyle, ...styleOf(view) }
  applyStyle(node, style)
  if (isText(view)) node.setMeasureFunc((available, mode) => measureText(view, available, mode))

  const children = childrenToLayOut(view).flatMap(child => {
    if ('text' in child || child.isHidden) return []
    if (child.type === 'Modal') {
      sheets.push(child)
      return []
    }
    const isContent = isScroller(view) && child.type === 'View'
    return createNodes(child, sheets, isContent ? contentStyle(view) : {})
  })
  children.forEach((child, index) => void node.insertChild(child.node, index))
  return { node, view, style, children }
}

const childrenToLayOut = (view: View) =>
  isText(view) || view.type.startsWith('RNSVG') ? [] : view.children

const contentStyle = ({ props }: View) => ({
  flexDirection: props.horizontal ? 'row' : 'column',
  ...StyleSheet.flatten(props.contentContainerStyle),
})

function measureText(view: View, available: number, mode: MeasureMode): Size {
  const isOneLine = view.type === 'TextInput' && !view.props.multiline
  const isFree = mode === MeasureMode.Undefined || isOneLine
  const { width, height } = layOutText(view, isFree ? Number.POSITIVE_INFINITY : available)
  return { width: mode === MeasureMode.Exactly ? available : Math.min(width, available), height }
}

const scrolled = new WeakMap<View, { x: number; y: number }>()

export function scrollView(view: View, { x = 0, y = 0 }: { x?: number; y?: number }) {
  cachedLayout = undefined
  scrolled.set(view, { x, y })
}

type ParentPosition = { x: number; y: number; visibleArea: Area }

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

function toBox({ node, view, style, children }: LayoutNode, parent?: ParentPosition): Box {
  const { left, top, width, height } = node.getComputedLayout()
  const [x, y] = [(parent?.x ?? 0) + left, (parent?.y ?? 0) + top]
  const ownArea = areaOf({ x, y, width, height })
  const visibleArea = parent?.visibleArea ?? ownArea

  const content = children.at(-1)?.node.getComputedLayout() ?? { width, height }
  const { x: right, y: down } = scrolled.get(view) ?? { x: 0, y: 0 }
  const insideX = x - Math.min(right, Math.max(0, content.width - width))
  const insideY = y - Math.min(down, Math.max(0, content.height - height))
  const inside = {
    x: insideX,
    y: insideY,
    visibleArea: /hidden|scroll/.test(style.overflow) ? overlap(visibleArea, ownArea) : visibleArea,
  }
  const rightEdge = node.getComputedPadding(Edge.Right) + node.getComputedBorder(Edge.Right)
  return {
    ...{ view, style, x, y, left, top, width, height, visibleArea },
    contentRight: x + width - rightEdge,
    text: isText(view) ? layOutText(view, width + 0.5) : undefined,
    children: children.map(child => toBox(child, inside)),
  }
}

function layOut(view: View, sheets: View[], available?: Size): Box {
  const root = createNodes(view, sheets)
  root.node.calculateLayout(available?.width, available?.height, Direction.LTR)
  const box = toBox(root)
  root.node.freeRecursive()
  return box
}

const sheetOrder = new WeakMap<View, number>()
let sheetCount = 0

let commitCount = 0

/** React calls this DevTools hook after every commit. */
Object.assign(Reflect.get(globalThis, '__REACT_DEVTOOLS_GLOBAL_HOOK__'), {
  isDisabled: false,
  supportsFiber: true,
  inject: () => 1,
  onCommitFiberRoot: () => {
    commitCount += 1
  },
})

let cachedLayout: { cacheKey: string; windows: Box[] } | undefined

/** Returns the layout of every native window. It is cached until React renders again or the screen changes. */
export function shownWindows(reference: unknown): Box[] {
  const cacheKey = JSON.stringify([commitCount, device.screen, device.fontScale])
  if (cachedLayout?.cacheKey !== cacheKey)
    cachedLayout = { cacheKey, windows: layOutWindows(rootViews(reference)) }
  return cachedLayout.windows
}

/** Lays out every native window: the app's own first, then the open sheets, with the newest one last. */
export function layOutWindows(views: View['children']): Box[] {
  const sheets: View[] = []
  const appWindow = layOut(windowWith(views), sheets, device.screen)
  const above: { box: Box; age: number }[] = []
  // Sheets can be nested: `layOut` adds the inner ones to this list during the loop.
  for (const sheet of sheets) {
    const age = sheetOrder.get(sheet) ?? sheetCount++
    sheetOrder.set(sheet, age)
    const window = windowWith(sheet.children, sheet.props.onRequestClose)
    above.push({ box: layOut(window, sheets, device.screen), age })
  }
  return [appWindow, ...above.sort((one, other) => one.age - other.age).map(({ box }) => box)]
}

const windowWith = (children: View['children'], onRequestClose?: () => void): View => ({
  type: 'Window',
  props: { style: device.screen, onRequestClose },
  isHidden: false,
  children,
})

export function flattenBoxes(boxes: Box[]): Box[] {
  return boxes.flatMap(box => [box, ...flattenBoxes(box.children)])
}

/**
 * Lays out everything that is rendered in the same tree as a component. Returns a function that
 * finds the box of any component in it.
 */
export function layOutTree(reference: unknown): (reference: unknown) => Box {
  const boxes = flattenBoxes(layOutWindows(rootViews(reference)))
  return wanted => {
    const box = boxes.find(({ view }) => view === viewOf(wanted))
    if (!box) throw new Error('The view is not on the screen')
    return box
  }
}

/** Lays out a component by itself, without its parents. */
export const layOutAlone = (reference: unknown): Box => layOut(viewOf(reference), [])
