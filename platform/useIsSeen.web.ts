import { type RefObject, useEffect, useState } from 'react'
import type { View } from 'react-native'

export function useIsSeen(view: RefObject<View | null>): boolean {
  const [isSeen, setIsSeen] = useState(true)
  useEffect(() => {
    const observer = new IntersectionObserver(changes =>
      setIsSeen(changes.at(-1)?.isIntersecting ?? true),
    )
    // In browsers, the ref of a `View` holds its DOM element.
    observer.observe(view.current as unknown as Element)
    return () => observer.disconnect()
  }, [view])
  return isSeen
}
