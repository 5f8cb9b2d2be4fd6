import type { PortfolioEntry } from '@quorvex/api'
import { useSlip } from '@quorvex/exchange/slip'
import { usePriceStore } from '@quorvex/frame/realtime'

/** Texts for the slip that the portfolio entry doesn't contain. */
type SaleTexts = { marketDescription?: string; contestTitle?: string; scheduledAt?: string }

/** Opens the slip to sell a held position at the highest current bid. */
export function openSell(entry: PortfolioEntry, texts: SaleTexts = {}) {
  const { order_context_hash, title = '', side = '', position_price = 0, market_type } = entry
  const bid = usePriceStore.getState().prices.get(order_context_hash)?.best_bid ?? 0
  useSlip.getState().presentSell({
    order_context_hash,
    price: bid > 0 ? bid : position_price,
    title,
    marketDescription: texts.marketDescription ?? '',
    contestTitle: texts.contestTitle ?? '',
    scheduledAt: texts.scheduledAt,
    side,
    available: 0,
    liquid: bid > 0,
    unit: market_type ?? 'FOR_MONEY',
  })
}
