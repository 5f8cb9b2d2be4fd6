import { type CSSProperties, useEffect, useLayoutEffect, useRef } from 'react'
import { announce } from './announce.web'
import type { PageNameProps } from './PageName'

/**
 * What a page is called, for those who don't see it. To a screen reader all pages are one document: it is
 * told which one has come, and finds a main heading there also while the page shows none of its own.
 */
export function PageName({ name, isOpen }: PageNameProps) {
  const heading = useRef<HTMLHeadingElement>(null)
  const text = useRef<ShadowRoot>(null)
  useLayoutEffect(() => {
    // Apart from the page's own texts: whoever looks through those finds each of them once.
    text.current ??= heading.current?.attachShadow({ mode: 'closed' }) ?? null
    if (text.current) text.current.textContent = name
  }, [name])
  useEffect(() => {
    const place = heading.current
    if (isOpen && place) announce(name, 'polite', place)
  }, [isOpen, name])
  return <h1 ref={heading} aria-label={name} data-page-name style={UNSEEN} />
}

const UNSEEN: CSSProperties = {
  position: 'absolute',
  width: 1,
  height: 1,
  margin: 0,
  overflow: 'hidden',
  clipPath: 'inset(50%)',
}
