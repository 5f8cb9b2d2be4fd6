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
 * Lets React update texts after the browser has translated the page. That replaces text nodes by elements,
 * and React then only finds a text that is its parent's only child. So texts next to each other are joined,
 * and texts next to elements each get a `<span>`.
 */
export function textsApart(children: ReactNode): ReactNode {
  const isMixed = Array.isArray(children) ? children.some(isNoText) : isFragment(children)
  if (isMixed) return apart(children)
  return Array.isArray(children) ? children.filter(isText).join('') : children
}

/** The key is the child's index, so that React keeps the other elements when one appears or disappears. */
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
