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
export function translationSafe(children: ReactNode): ReactNode {
  const isMixed = Array.isArray(children) ? children.some(isElement) : isFragment(children)
  if (isMixed) return separateTexts(children)
  return Array.isArray(children) ? children.filter(isText).join('') : children
}

/** The key is the child's index, so that React keeps the other elements when one appears or disappears. */
function separateTexts(child: ReactNode, index = 0): ReactNode {
  const key = `text ${index}`
  if (isText(child)) return createElement('span', { key }, child)
  if (Array.isArray(child)) return child.map(separateTexts)
  if (!isFragment(child)) return child
  return cloneElement(child, { key: child.key ?? key }, separateTexts(child.props.children))
}

const isText = (child: ReactNode) => typeof child === 'string' || typeof child === 'number'

const isElement = (child: ReactNode) => typeof child === 'object' && child !== null

const isFragment = (child: ReactNode): child is ReactElement<PropsWithChildren> =>
  isValidElement(child) && child.type === Fragment
