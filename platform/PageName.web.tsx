import { type CSSProperties, useEffect, useLayoutEffect, useRef } from 'react'
import { announce } from './announce.web'
import type { PageNameProps } from './PageName'

/**
 * Announces a page's name when the page opens, because a screen reader doesn't notice the change: in a
 * browser, all pages of the app are one document. Also adds a hidden main heading, for pages that show none.
 */
export function PageName({ name, isOpen }: PageNameProps) {
  const heading = useRef<HTMLHeadingElement>(null)
  const shadowRoot = useRef<ShadowRoot>(null)
  useLayoutEffect(() => {
    // In a closed shadow root, so that code and tests that search the page for a text don't find the name as
    // well.
    shadowRoot.current ??= heading.current?.attachShadow({ mode: 'closed' }) ?? null
    if (shadowRoot.current) shadowRoot.current.textContent = name
  }, [name])
  useEffect(() => {
    const element = heading.current
    if (isOpen && element) announce(name, 'polite', element)
  }, [isOpen, name])
  return <h1 ref={heading} aria-label={name} data-page-name style={VISUALLY_HIDDEN} />
}

const VISUALLY_HIDDEN: CSSProperties = {
  position: 'absolute',
  width: 1,
  height: 1,
  margin: 0,
  overflow: 'hidden',
  clipPath: 'inset(50%)',
}
