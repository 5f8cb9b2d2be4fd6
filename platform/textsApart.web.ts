import {
  cloneElement,
  createElement,
  Fragment,
  isValidElement,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react'

/**
 * A browser that translates the page puts elements of its own in a text's place. React finds a text again only
 * where it is alone in its element: so texts side by side become one, and beside elements each gets its own.
 */
export function textsApart(children: ReactNode): ReactNode {
  const isMixed = Array.isArray(children) ? children.some(isNoText) : isFragment(children)
  if (isMixed) return apart(children)
  return Array.isArray(children) ? children.filter(isText).join('') : children
}

/** Each keeps its place among the others: none is drawn anew because another comes or goes. */
function apart(child: ReactNode, place = 0): ReactNode {
  const key = `text ${place}`
  if (isText(child)) return createElement('span', { key }, child)
  if (Array.isArray(child)) return child.map(apart)
  if (!isFragment(child)) return child
  return cloneElement(child, { key: child.key ?? key }, apart(child.props.children))
}

const isText = (child: ReactNode) => typeof child === 'string' || typeof child === 'number'

const isNoText = (child: ReactNode) => typeof child === 'object' && child !== null

const isFragment = (child: ReactNode): child is ReactElement<PropsWithChildren> =>
  isValidElement(child) && child.type === Fragment
