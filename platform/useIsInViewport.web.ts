import { type RefObject, useEffect, useState } from 'react'
import type { View } from 'react-native'

export function useIsInViewport(view: RefObject<View | null>): boolean {
  const [isInViewport, setIsInViewport] = useState(true)
  useEffect(() => {
    const observer = new IntersectionObserver(changes =>
      setIsInViewport(changes.at(-1)?.isIntersecting ?? true),
    )
    // In browsers, the ref of a `View` holds its DOM element.
    observer.observe(view.current as unknown as Element)
    return () => observer.disconnect()
  }, [view])
  return isInViewport
}
