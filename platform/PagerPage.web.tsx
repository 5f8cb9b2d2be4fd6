import { useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import { announce } from './announce.web'
import type { PagerPageProps } from './PagerPage'

/**
 * One of several pages side by side. The others are visible while the player swipes, but ignore presses and
 * keys.
 */
export function PagerPage({ isCurrent, ...view }: PagerPageProps) {
  const page = useRef<View>(null)
  useLayoutEffect(() => {
    const element = page.current as unknown as HTMLElement
    // Announce the new page, because the focus stays on the button that opened it.
    if (isCurrent && element.inert) announce(headingOf(element), 'polite', element)
    element.inert = !isCurrent
  }, [isCurrent])
  return <View ref={page} {...view} />
}

const headingOf = (page: Element) => page.querySelector('h1, h2, [role=heading]')?.textContent ?? ''
