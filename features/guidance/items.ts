import type { PlayerIntent } from '@quorvex/api'
import type { EvidenceKey } from './evidence'

/** A tip that is shown on a page ("primer"), or a topic of the guide. */
export type GuidanceItem = {
  id: string
  kind: 'primer' | 'topic'
  version: number
  /** If several tips could be shown in the same place, only the one with the highest priority appears. */
  priority: number
  title: string
  /** An empty line starts a new paragraph. */
  body: string
  /** The tip is only shown to players who have done all of these. */
  requires?: EvidenceKey[]
  /** The tip is never shown again once the player has done one of these. */
  retiredBy?: EvidenceKey[]
  audience?: PlayerIntent[]
  /** Players who joined later never see the tip. */
  sunset?: string
  /** The id of the guide topic that explains more. */
  learnMore?: string
}

export const PRICES_ARE_CENTS: GuidanceItem = {
  id: 'markets.prices_are_cents',
  kind: 'primer',
  version: 1,
  priority: 100,
  title: 'Prices are cents, and cents are odds.',
  body: '53¢ means the market thinks it is 53% likely, and a contract at 53¢ pays $1 if it happens. Every price here was set by another player — take one, or set your own.',
  retiredBy: ['order.placed'],
  learnMore: 'prices',
}

export const EXPIRY_EXPLAINED: GuidanceItem = {
  id: 'orders.expiry_explained',
  kind: 'primer',
  version: 1,
  priority: 95,
  title: 'Nobody took your price before it expired. Nothing was spent.',
  body: 'To fill faster next time, take a price already on the book, or set yours closer to it.',
  requires: ['order.expired'],
  learnMore: 'expiry',
}

export const YOU_CAN_SELL: GuidanceItem = {
  id: 'orders.you_can_sell',
  kind: 'primer',
  version: 1,
  priority: 80,
  title: 'You hold a position now.',
  body: 'You can sell it back any time before the game ends, at whatever the market is paying then — you are not locked in until it settles.',
  requires: ['order.filled'],
  retiredBy: ['position.sold'],
  learnMore: 'selling',
}

export const PORTFOLIO_SHAPE: GuidanceItem = {
  id: 'orders.portfolio_shape',
  kind: 'primer',
  version: 1,
  priority: 60,
  title: 'Positions and working orders sit together, by game.',
  body: 'A working order has not matched yet and can be cancelled any time. A position is money at risk, and can be sold back until the game ends.',
  requires: ['order.placed'],
  retiredBy: ['position.sold', 'order.cancelled'],
  learnMore: 'portfolio',
}

export const WHO_SEES_YOUR_TRADES: GuidanceItem = {
  id: 'social.who_sees_your_trades',
  kind: 'primer',
  version: 1,
  priority: 50,
  title: 'People who follow you can see this trade.',
  body: 'The game, the price and the size. Hide just this one here, or change who sees what under Privacy — either way it still counts toward your record.',
  requires: ['order.filled'],
  retiredBy: ['trade.hidden'],
  learnMore: 'record-privacy',
}
