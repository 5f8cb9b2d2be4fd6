import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/**
 * Players need at least this long to notice that the content has moved. Earlier presses are meant for what
 * was there before.
 */
const REACTION_MS = 300

/**
 * For content that moves without the player doing anything. Call `cover` when it moves, to ignore presses for
 * a moment: the player aimed them at the previous content. Render `pressCover` as the last child of the view
 * whose content moves.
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
