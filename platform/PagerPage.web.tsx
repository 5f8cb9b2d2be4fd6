import { useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import { announce } from './announce.web'
import type { PagerPageProps } from './PagerPage'

/** One of several pages side by side. The others are in sight while the player swipes, but not in reach. */
export function PagerPage({ isCurrent, ...view }: PagerPageProps) {
  const page = useRef<View>(null)
  useLayoutEffect(() => {
    const element = page.current as unknown as HTMLElement
    // The button that leads there stays where it is: nothing else would tell which page has come.
    if (isCurrent && element.inert) announce(headingOf(element), 'polite', element)
    element.inert = !isCurrent
  }, [isCurrent])
  return <View ref={page} {...view} />
}

const headingOf = (page: Element) => page.querySelector('h1, h2, [role=heading]')?.textContent ?? ''
