import { type CSSProperties, useEffect, useLayoutEffect, useRef } from 'react'
import type { PageNameProps } from './PageName'

/**
 * What a page is called, for those who don't see it. To a screen reader all pages are one document: it is
 * told which one has come, and finds a main heading there also while the page shows none of its own.
 */
export function PageName({ name, isOpen }: PageNameProps) {
  const heading = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    if (heading.current) write(heading.current, name)
  }, [name])
  useEffect(() => {
    if (isOpen) write(newsPlace(), name)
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

let news: HTMLElement | undefined

/** A change is announced only where there was something before. */
function newsPlace(): HTMLElement {
  if (news) return news
  news = document.createElement('div')
  news.ariaLive = 'polite'
  Object.assign(news.style, UNSEEN, { width: '1px', height: '1px' })
  return document.body.appendChild(news)
}

const texts = new WeakMap<Element, ShadowRoot>()

/** Apart from the page's own texts: whoever looks through those finds each of them once. */
function write(place: Element, words: string) {
  const text = texts.get(place) ?? place.attachShadow({ mode: 'closed' })
  texts.set(place, text)
  text.textContent = words
}
