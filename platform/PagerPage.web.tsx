import { useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import type { PagerPageProps } from './PagerPage'

/** One of several pages side by side. The others are in sight while the player swipes, but not in reach. */
export function PagerPage({ isCurrent, ...view }: PagerPageProps) {
  const page = useRef<View>(null)
  useLayoutEffect(() => {
    const element = page.current as unknown as HTMLElement
    element.inert = !isCurrent
  }, [isCurrent])
  return <View ref={page} {...view} />
}
