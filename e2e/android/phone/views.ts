/** What React has drawn, as its test renderer keeps it. */
import { StyleSheet } from 'react-native'

/** Props, styles and insides of every library's views: only React knows their types. */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Loose = any
export type Style = Record<string, Loose>

type Letters = { text: string; isHidden: boolean }
export type View = {
  type: string
  props: Record<string, Loose>
  isHidden: boolean
  children: (View | Letters)[]
}

export function styleOf({ props }: View): Style {
  return { ...StyleSheet.flatten(props.style), ...props.jestAnimatedStyle?.value }
}

/** A blank that keeps two words together reads like any other. */
export const textOf = (view: View): string =>
  view.children
    .map(child => ('text' in child ? child.text.replaceAll('\u00a0', ' ') : textOf(child)))
    .join('')

/** The view behind a reference that a component holds. */
export function viewOf(reference: Loose): View {
  let fiber = reference._reactInternals
  while (typeof fiber.type !== 'string') fiber = fiber.child
  return fiber.stateNode
}

export function allViews(reference: Loose): View['children'] {
  let fiber = reference._reactInternals ?? reference._fiber
  while (fiber.return) fiber = fiber.return
  return fiber.stateNode.containerInfo.children
}
