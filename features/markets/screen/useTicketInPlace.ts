import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useSlip } from '@quorvex/exchange/slip'
import type { FlashListRef } from '@shopify/flash-list'
import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
import type { Entry } from './BoardEntry'

/** The list learns the heights of its cards as it draws them, a few frames long. */
const SETTLES_AFTER_MS = 400

/**
 * The card whose price was pressed stays where it was, though its ticket takes room beside the board and
 * leaves it fewer columns; and again when the ticket closes. Tell it before the width changes.
 */
export function useTicketInPlace(
  list: RefObject<FlashListRef<Entry> | null>,
  entries: Entry[],
  width: number,
) {
  const hash = useSlip(({ selections }) => selections[0]?.order_context_hash)
  const contestId = useRef<string>(undefined)
  useEffect(() => {
    // A closed ticket leaves it: the board widens after that.
    if (hash) contestId.current = readOutcomeKey(hash).contestId
  }, [hash])

  const topOfCard = () => {
    const index = entries.findIndex(
      ({ kind, id }) => kind !== 'section' && id === contestId.current,
    )
    const card = index < 0 ? undefined : list.current?.getLayout(index)
    if (!card || !list.current) return undefined
    const { current } = list
    return card.y + current.getFirstItemOffset() - offsetOf(current)
  }

  const top = useRef<number>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the board takes its new columns with its width
  useLayoutEffect(() => {
    const end = performance.now() + SETTLES_AFTER_MS
    let frame = 0
    const settle = () => {
      const now = topOfCard()
      if (now === undefined || top.current === undefined) return
      const aside = Math.round(now - top.current)
      if (aside !== 0 && list.current) {
        list.current.scrollToOffset({ offset: offsetOf(list.current) + aside, animated: false })
      }
      if (performance.now() < end) frame = requestAnimationFrame(settle)
    }
    settle()
    return () => cancelAnimationFrame(frame)
  }, [width])

  return () => {
    const now = topOfCard()
    const isInSight =
      now !== undefined && now > 0 && now < (list.current?.getWindowSize().height ?? 0)
    top.current = isInSight ? now : undefined
  }
}

/** The list itself reckons from the last time that somebody scrolled: what stands above its cards has grown since. */
function offsetOf(list: FlashListRef<Entry>): number {
  const node = list.getScrollableNode() as { scrollTop?: number } | null
  return node?.scrollTop ?? list.getAbsoluteLastScrollOffset()
}
