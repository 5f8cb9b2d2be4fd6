import { useIsClosed } from '@quorvex/exchange/board'
import { usePortfolioV2 } from '@quorvex/exchange/books'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { isOrderPrice, priceInCents, sellPrice } from '@quorvex/exchange/money'
import { parseOddsToCents } from '@quorvex/exchange/odds'
import { previewSell, resolveExpiry, type Sale, sellablePart } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import { useState } from 'react'
import { useLiveOrderBook } from '../useLiveOrderBook'
import { useTicketEntries } from '../useTicketEntries'
import { formatContractsInput, isChallengeOnly, saleAmount } from './selling'

/** The state of a sale ticket: what the player has entered, and the order that results from it. */
export function useSale(selection: SlipSelection) {
  const { order_context_hash: hash, unit } = selection
  const { format, entries, edit } = useTicketEntries(selection, {
    type: selection.liquid ? 'market' : 'limit',
    cents: priceInCents(sellPrice(selection.price)),
  })

  const { data: book } = usePortfolioV2(unit)
  const position = book?.[hash]
  const marketType = position?.market_type ?? unit ?? 'FOR_MONEY'
  const sellable = sellablePart(position)
  const held = { ...sellable, basis: sellable.basis || selection.price }

  const offers = useLiveOrderBook(hash)
  const bids = offers?.bids
  useWatchPrices([hash])
  // Used only until the order book has loaded, because this price may be the player's own bid.
  const quote = usePrice(hash)
  const liveBid = (bids ? bids[0]?.price : quote?.best_bid) ?? 0
  // While the player swipes to confirm, the price can't change, even if the bids do.
  const [lockedBid, setLockedBid] = useState<number>()
  const bestBid = lockedBid ?? liveBid

  const isLimit = entries.type === 'limit'
  const cents = isLimit ? parseOddsToCents(entries.price, format) : priceInCents(sellPrice(bestBid))
  const price = isOrderPrice(cents) ? cents / 100 : 0

  // "Max" no longer applies if the position has grown since the player pressed it.
  const isMax =
    entries.maxText === entries.amount && entries.amount === formatContractsInput(held.contracts)
  const sale = saleAmount(entries.amount, isMax, held)
  const isPriced = sale.contracts > 0 && price > 0
  const preview = isPriced ? previewSell(bids ?? [], sale.contracts, price, held.basis) : undefined
  const isClosed = useIsClosed(hash)
  const decision = useMoneyGate(0, { isSale: true, marketType, isClosed })
  const isPractice = marketType === 'FREE'
  const isHeldInChallenges = isChallengeOnly(held)

  const { approval } = decision
  const order = (): Sale | undefined =>
    approval && {
      order_context_hash: hash,
      price,
      amount: sale.stake,
      expire_time: resolveExpiry(entries.expiry, entries.scheduledAt),
      market_type: marketType,
      approval,
    }

  return {
    entries,
    edit,
    format,
    held,
    /** False for signed-out visitors, and until the portfolio has loaded. */
    isPositionKnown: book !== undefined,
    isLimit,
    isMax,
    isPractice,
    isHeldInChallenges,
    hasBid: bestBid > 0,
    lockPrice: (isLocked: boolean) => setLockedBid(isLocked ? liveBid : undefined),
    cents,
    price,
    sale,
    preview,
    /** Whether the order book has loaded. Without it, the preview ignores the bids. */
    isBookLoaded: offers !== undefined,
    decision,
    isReady:
      preview !== undefined &&
      sale.problem === undefined &&
      position !== undefined &&
      !isPractice &&
      !isHeldInChallenges &&
      decision.canSpend,
    order,
  }
}
