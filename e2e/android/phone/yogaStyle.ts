/** Applies React Native's styles to the nodes of Yoga, React Native's layout engine. */
import {
  Align,
  Display,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  type Node,
  Overflow,
  PositionType,
  Wrap,
} from 'yoga-layout/load'
import type { Style, Untyped } from './views'

/**
 * Serves both `alignItems` and `alignSelf`. A value that isn't listed gets the fallback of the
 * setter that looks it up: Stretch for `alignItems`, Auto for `alignSelf`.
 */
const ALIGN: Record<string, Align> = {
  auto: Align.Auto,
  'flex-start': Align.FlexStart,
  center: Align.Center,
  'flex-end': Align.FlexEnd,
  stretch: Align.Stretch,
  baseline: Align.Baseline,
  'space-between': Align.SpaceBetween,
}
const JUSTIFY: Record<string, Justify> = {
  'flex-start': Justify.FlexStart,
  center: Justify.Center,
  'flex-end': Justify.FlexEnd,
  'space-between': Justify.SpaceBetween,
  'space-around': Justify.SpaceAround,
  'space-evenly': Justify.SpaceEvenly,
}
const DIRECTION: Record<string, FlexDirection> = {
  row: FlexDirection.Row,
  column: FlexDirection.Column,
  'row-reverse': FlexDirection.RowReverse,
  'column-reverse': FlexDirection.ColumnReverse,
}
/** For each edge of a Yoga node, the names of the styles that set it. */
const EDGES = [
  { edge: Edge.All, ...namesOf('') },
  { edge: Edge.Vertical, ...namesOf('Vertical') },
  { edge: Edge.Horizontal, ...namesOf('Horizontal') },
  { edge: Edge.Top, ...namesOf('Top') },
  { edge: Edge.Bottom, ...namesOf('Bottom') },
  { edge: Edge.Left, ...namesOf('Left') },
  { edge: Edge.Right, ...namesOf('Right') },
  { edge: Edge.Start, ...namesOf('Start') },
  { edge: Edge.End, ...namesOf('End') },
]

/**
 * Builds the style names for one edge. 'Top' gives marginTop, paddingTop, borderTopWidth and top,
 * while the empty string gives margin, padding, borderWidth and inset. `EDGES` calls this while
 * the module loads, which works because function declarations are hoisted; an arrow function in a
 * constant down here would throw.
 */
function namesOf(edge: string) {
  return {
    margin: `margin${edge}`,
    padding: `padding${edge}`,
    border: `border${edge}Width`,
    position: edge.toLowerCase() || 'inset',
  }
}

/**
 * The keys are style names. `applyStyle` skips a style without an entry, such as a colour, so a
 * new layout style has no effect until it is added here or to `EDGES`.
 */
const SETTERS: Record<string, (node: Node, value: Untyped) => void> = {
  flex: (node, value) => node.setFlex(value),
  flexGrow: (node, value) => node.setFlexGrow(value),
  flexShrink: (node, value) => node.setFlexShrink(value),
  flexBasis: (node, value) => node.setFlexBasis(value),
  flexDirection: (node, value) => node.setFlexDirection(DIRECTION[value] ?? FlexDirection.Column),
  flexWrap: (node, value) => node.setFlexWrap(value === 'wrap' ? Wrap.Wrap : Wrap.NoWrap),
  alignItems: (node, value) => node.setAlignItems(ALIGN[value] ?? Align.Stretch),
  alignSelf: (node, value) => node.setAlignSelf(ALIGN[value] ?? Align.Auto),
  justifyContent: (node, value) => node.setJustifyContent(JUSTIFY[value] ?? Justify.FlexStart),
  // Sets only how the node is positioned. The offsets, such as `top` and `inset`, come from
  // `EDGES`, where `position` stands for the name of the offset style.
  position: (node, value) =>
    node.setPositionType(value === 'absolute' ? PositionType.Absolute : PositionType.Relative),
  display: (node, value) => node.setDisplay(value === 'none' ? Display.None : Display.Flex),
  overflow: (node, value) =>
    node.setOverflow(value === 'scroll' ? Overflow.Scroll : Overflow.Hidden),
  aspectRatio: (node, value) => node.setAspectRatio(value),
  width: (node, value) => node.setWidth(value),
  height: (node, value) => node.setHeight(value),
  minWidth: (node, value) => node.setMinWidth(value),
  minHeight: (node, value) => node.setMinHeight(value),
  maxWidth: (node, value) => node.setMaxWidth(value),
  maxHeight: (node, value) => node.setMaxHeight(value),
  // Yoga prefers the gap of a single gutter to the one for all, so `rowGap` wins over `gap` in
  // whichever order the style lists them.
  gap: (node, value) => node.setGap(Gutter.All, value),
  rowGap: (node, value) => node.setGap(Gutter.Row, value),
  columnGap: (node, value) => node.setGap(Gutter.Column, value),
}

/** Runs for every view in every layout, so it avoids creating objects and strings. */
export function applyStyle(node: Node, style: Style) {
  // A null or undefined value leaves the node's setting as it is.
  for (const name in style) {
    if (style[name] !== undefined && style[name] !== null) SETTERS[name]?.(node, style[name])
  }
  // Yoga itself ranks the edges: a single side beats Vertical or Horizontal, and those beat All.
  // With `padding: 16` and `paddingTop: 4`, both values are set, and the top gets 4 while the
  // other sides get 16. The order of `EDGES` therefore doesn't decide the result.
  for (const { edge, margin, padding, border, position } of EDGES) {
    if (style[margin] !== undefined) node.setMargin(edge, style[margin])
    if (style[padding] !== undefined) node.setPadding(edge, style[padding])
    if (style[border] !== undefined) node.setBorder(edge, style[border])
    if (style[position] !== undefined) node.setPosition(edge, style[position])
  }
}
