import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { useIsSlipOpen, useSlip } from '@quorvex/exchange/slip'
import type { FlashListRef } from '@shopify/flash-list'
import { type RefObject, useLayoutEffect, useRef } from 'react'
import type { BoardEntry } from './BoardEntry'

/** The ticket opens or closes within this time. Later changes of the width have another reason. */
const OPENS_WITHIN_MS = 5_000
/**
 * For this many frames, the scroll position is corrected again, because the list knows a card's height only
 * after rendering it. The list's own `scrollToIndex` stops too early. This is a number of frames and not a
 * time, because a busy device takes longer for each frame.
 */
const SETTLING_FRAMES = 24

/**
 * Keeps the card whose price was pressed at the same height on the screen. The ticket opens beside the board,
 * which then has fewer columns, so the cards move. The same happens when the ticket closes.
 */
export function useKeepCardInPlace(
  list: RefObject<FlashListRef<BoardEntry> | null>,
  entries: BoardEntry[],
  width: number,
) {
  const hash = useSlip(({ selections }) => selections[0]?.order_context_hash)
  const isOpen = useIsSlipOpen()
  const pressed = useRef<{ contestId: string; top?: number; until: number }>(undefined)

  const topOf = (contestId: string, offset: number) => {
    const index = entries.findIndex(({ kind, id }) => kind !== 'section' && id === contestId)
    const card = index < 0 ? undefined : list.current?.getLayout(index)
    if (!card || !list.current) return undefined
    return card.y + list.current.getFirstItemOffset() - offset
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: reads the position only when a price is pressed
  useLayoutEffect(() => {
    // Closing the ticket may also remove its outcome from the slip. Then keep
    // the last pressed card in place.
    const contestId = hash ? parseOutcomeKey(hash).contestId : pressed.current?.contestId
    if (!contestId || !list.current) return
    // Use the scroll position that the list last reported, from before the press. Since then, the content
    // above the cards may have changed its height.
    const top = topOf(contestId, list.current.getAbsoluteLastScrollOffset())
    const isVisible = top !== undefined && top > 0 && top < list.current.getWindowSize().height
    const until = performance.now() + OPENS_WITHIN_MS
    pressed.current = { contestId, top: isVisible ? top : undefined, until }
  }, [hash, isOpen])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the number of columns depends on the width
  useLayoutEffect(() => {
    const { contestId = '', top, until = 0 } = pressed.current ?? {}
    if (top === undefined || performance.now() > until) return
    let frame = 0
    let framesLeft = SETTLING_FRAMES
    const correctPosition = () => {
      if (!list.current) return
      const offset = scrollOffsetOf(list.current)
      const shift = Math.round((topOf(contestId, offset) ?? top) - top)
      if (shift !== 0) list.current.scrollToOffset({ offset: offset + shift, animated: false })
      framesLeft -= 1
      if (framesLeft > 0) frame = requestAnimationFrame(correctPosition)
    }
    correctPosition()
    return () => cancelAnimationFrame(frame)
  }, [width])
}

/** Returns the scroll position. In browsers it comes from the DOM, because the list is notified later. */
function scrollOffsetOf(list: FlashListRef<BoardEntry>): number {
  const node = list.getScrollableNode() as { scrollTop?: number } | null
  return node?.scrollTop ?? list.getAbsoluteLastScrollOffset()
}
