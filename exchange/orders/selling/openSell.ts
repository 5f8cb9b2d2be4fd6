import type { PortfolioEntry } from '@quorvex/api'
import { useSlip } from '@quorvex/exchange/slip'
import { usePriceStore } from '@quorvex/frame/realtime'

/** What the slip says about the position beyond its entry. */
type SaleTexts = { marketDescription?: string; contestTitle?: string; scheduledAt?: string }

/** Puts a held position into the slip, to be sold at what is bid for it now. */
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
