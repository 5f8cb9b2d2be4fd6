/** Reads the views that React's test renderer has rendered. */
import { StyleSheet } from 'react-native'

/** Props, styles and internals of React and other libraries, which have no exported types. */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Untyped = any
export type Style = Record<string, Untyped>

type TextNode = { text: string; isHidden: boolean }
export type View = {
  type: string
  props: Record<string, Untyped>
  isHidden: boolean
  children: (View | TextNode)[]
}

export function styleOf({ props }: View): Style {
  return { ...StyleSheet.flatten(props.style), ...props.jestAnimatedStyle?.value }
}

/** Returns the text in a view, with normal spaces in place of non-breaking ones. */
export const textOf = (view: View): string =>
  view.children
    .map(child => ('text' in child ? child.text.replaceAll('\u00a0', ' ') : textOf(child)))
    .join('')

/** Returns the native view that a component renders. */
export function viewOf(reference: Untyped): View {
  let fiber = reference._reactInternals
  while (typeof fiber.type !== 'string') fiber = fiber.child
  return fiber.stateNode
}

export function rootViews(reference: Untyped): View['children'] {
  let fiber = reference._reactInternals ?? reference._fiber
  while (fiber.return) fiber = fiber.return
  return fiber.stateNode.containerInfo.children
}
