import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/** No player sees what has moved under the finger, and presses it, sooner than this. */
const REACTION_MS = 300

/**
 * For content that moves by itself. `cover` blocks presses for a moment, because players aim them at what was there
 * before. `pressCover` goes last into the view whose content moves.
 */
export function usePressCover() {
  const [isCovered, setIsCovered] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const cover = () => {
    setIsCovered(true)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setIsCovered(false), REACTION_MS)
  }
  // Android removes views that draw nothing, unless they are not collapsable.
  const pressCover = isCovered && <View collapsable={false} style={StyleSheet.absoluteFill} />
  return { cover, pressCover }
}
