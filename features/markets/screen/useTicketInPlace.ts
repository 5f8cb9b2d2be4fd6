import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useSlip, useSlipIsOpen } from '@quorvex/exchange/slip'
import type { FlashListRef } from '@shopify/flash-list'
import { type RefObject, useLayoutEffect, useRef } from 'react'
import type { Entry } from './BoardEntry'

/** A ticket takes its room, or gives it back, within this. Later the width changes for another reason. */
const OPENS_WITHIN_MS = 5_000
/**
 * The list learns the heights of its cards as it draws them, and its own `scrollToIndex` ends before that. Frames are
 * counted, since a busy machine draws late.
 */
const SETTLING_FRAMES = 24

/**
 * The card whose price was pressed stays where it was, though its ticket takes room beside the board and
 * leaves it fewer columns; and again when the ticket closes.
 */
export function useTicketInPlace(
  list: RefObject<FlashListRef<Entry> | null>,
  entries: Entry[],
  width: number,
) {
  const hash = useSlip(({ selections }) => selections[0]?.order_context_hash)
  const isOpen = useSlipIsOpen()
  const pressed = useRef<{ contestId: string; top?: number; until: number }>(undefined)

  const topOf = (contestId: string, offset: number) => {
    const index = entries.findIndex(({ kind, id }) => kind !== 'section' && id === contestId)
    const card = index < 0 ? undefined : list.current?.getLayout(index)
    if (!card || !list.current) return undefined
    return card.y + list.current.getFirstItemOffset() - offset
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the place counts at the press
  useLayoutEffect(() => {
    // A ticket that closes may take its outcome along: the card is still the same.
    const contestId = hash ? readOutcomeKey(hash).contestId : pressed.current?.contestId
    if (!contestId || !list.current) return
    // The list tells where it was at the press: what stands above its cards may have grown with the ticket.
    const top = topOf(contestId, list.current.getAbsoluteLastScrollOffset())
    const isInSight = top !== undefined && top > 0 && top < list.current.getWindowSize().height
    const until = performance.now() + OPENS_WITHIN_MS
    pressed.current = { contestId, top: isInSight ? top : undefined, until }
  }, [hash, isOpen])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the board takes its new columns with its width
  useLayoutEffect(() => {
    const { contestId = '', top, until = 0 } = pressed.current ?? {}
    if (top === undefined || performance.now() > until) return
    let frame = 0
    let left = SETTLING_FRAMES
    const settle = () => {
      if (!list.current) return
      const offset = offsetOf(list.current)
      const aside = Math.round((topOf(contestId, offset) ?? top) - top)
      if (aside !== 0) list.current.scrollToOffset({ offset: offset + aside, animated: false })
      left -= 1
      if (left > 0) frame = requestAnimationFrame(settle)
    }
    settle()
    return () => cancelAnimationFrame(frame)
  }, [width])
}

/** Where a browser has the list now. The list itself hears of it later. */
function offsetOf(list: FlashListRef<Entry>): number {
  const node = list.getScrollableNode() as { scrollTop?: number } | null
  return node?.scrollTop ?? list.getAbsoluteLastScrollOffset()
}
