import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/**
 * Players need at least this long to notice that the content has moved. Earlier presses are meant for what
 * was there before.
 */
export const REACTION_MS = 300

/**
 * For content that moves without the player doing anything, and in which a single press pays or deletes.
 * Ignores presses for a moment after `cover` was called: the player aimed them at the previous content. Render
 * `pressCover` as the last child of the view whose content moves.
 *
 * Pass `cover` as the `onLayout` of the part that changes its size. If something can move or change while all
 * sizes stay the same, such as rows that replace each other, describe it in `content`: a new text covers too.
 */
export function usePressCover(content = '', { startsCovered = false } = {}) {
  /**
   * The latest move, until the player has had time to notice it. Each is a new object: if the content moves just
   * as its cover ends, a new timer must start.
   */
  const [move, setMove] = useState<object | undefined>(startsCovered ? {} : undefined)
  const [shownContent, setShownContent] = useState(content)
  const cover = () => setMove({})
  if (content !== shownContent) {
    setShownContent(content)
    cover()
  }
  useEffect(() => {
    if (!move) return
    const timer = setTimeout(() => setMove(undefined), REACTION_MS)
    return () => clearTimeout(timer)
  }, [move])
  // Android removes views that draw nothing, unless they are not collapsable.
  const pressCover = move && <View collapsable={false} style={StyleSheet.absoluteFill} />
  return { cover, pressCover }
}

type PressCoverProps = {
  content: string
  /** Also ignores presses when it has just appeared itself, perhaps in the place of another button. */
  startsCovered?: boolean
  children: ReactNode
}

/** Ignores presses on its children for a moment after `content` has changed. See `usePressCover`. */
export function PressCover({ content, startsCovered, children }: PressCoverProps) {
  const { pressCover } = usePressCover(content, { startsCovered })
  return (
    <View>
      {children}
      {pressCover}
    </View>
  )
}
