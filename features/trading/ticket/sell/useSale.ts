import { useIsClosed } from '@quorvex/exchange/board'
import { usePortfolioV2 } from '@quorvex/exchange/books'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { centsOf, isOrderPrice, sellPrice } from '@quorvex/exchange/money'
import { parseOddsToCents } from '@quorvex/exchange/odds'
import { previewSell, resolveExpiry, type Sale, sellablePart } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import { useState } from 'react'
import { useLiveBook } from '../useLiveBook'
import { useTerms } from '../useTerms'
import { isChallengeOnly, saleAmount, wholeText } from './selling'

/** The state of a sale ticket: what the player has entered, and the order that results from it. */
export function useSale(selection: SlipSelection) {
  const { order_context_hash: hash, unit } = selection
  const { format, entries, edit } = useTerms(selection, {
    type: selection.liquid ? 'market' : 'limit',
    cents: centsOf(sellPrice(selection.price)),
  })

  const { data: book } = usePortfolioV2(unit)
  const position = book?.[hash]
  const marketType = position?.market_type ?? unit ?? 'FOR_MONEY'
  const part = sellablePart(position)
  const held = { ...part, basis: part.basis || selection.price }

  const offers = useLiveBook(hash)
  const bids = offers?.bids
  useWatchPrices([hash])
  // Used only until the order book has loaded, because this price may be the player's own bid.
  const quote = usePrice(hash)
  const liveBid = (bids ? bids[0]?.price : quote?.best_bid) ?? 0
  // While the player swipes to confirm, the price can't change, even if the bids do.
  const [fixedBid, setFixedBid] = useState<number>()
  const bestBid = fixedBid ?? liveBid

  const isLimit = entries.type === 'limit'
  const cents = isLimit ? parseOddsToCents(entries.price, format) : centsOf(sellPrice(bestBid))
  const price = isOrderPrice(cents) ? cents / 100 : 0

  // "Max" no longer applies if the position has grown since the player pressed it.
  const isMax = entries.maxText === entries.amount && entries.amount === wholeText(held.contracts)
  const sale = saleAmount(entries.amount, isMax, held)
  const isPriced = sale.contracts > 0 && price > 0
  const preview = isPriced ? previewSell(bids ?? [], sale.contracts, price, held.basis) : undefined
  const isClosed = useIsClosed(hash)
  const decision = useMoneyGate(0, { exit: true, marketType, isClosed })
  const isPractice = marketType === 'FREE'
  const isHeldAgainstOne = isChallengeOnly(held)

  const { pass } = decision
  const order = (): Sale | undefined =>
    pass && {
      order_context_hash: hash,
      price,
      amount: sale.stake,
      expire_time: resolveExpiry(entries.expiry, entries.scheduledAt),
      market_type: marketType,
      pass,
    }

  return {
    entries,
    edit,
    format,
    held,
    /** False for signed-out visitors, and until the portfolio has loaded. */
    isHeldKnown: book !== undefined,
    isLimit,
    isMax,
    isPractice,
    isHeldAgainstOne,
    hasBid: bestBid > 0,
    fixPrice: (isFixed: boolean) => setFixedBid(isFixed ? liveBid : undefined),
    cents,
    price,
    sale,
    preview,
    /** Whether the order book has loaded. Without it, the preview ignores the bids. */
    hasBook: offers !== undefined,
    decision,
    isReady:
      preview !== undefined &&
      sale.problem === undefined &&
      position !== undefined &&
      !isPractice &&
      !isHeldAgainstOne &&
      decision.canSpend,
    order,
  }
}
