/** Keys that several features share. Marking stale works by prefix. */
export const queryKeys = {
  leagues: ['reference', 'leagues'] as const,
  markets: ['reference', 'markets'] as const,
  availableMarkets: (scope?: string) => ['markets', 'available', scope || 'all'] as const,
  portfolio: ['portfolio', 'me'] as const,
  myOrders: ['orders', 'me'] as const,
  order: (id: string) => ['orders', id] as const,
}
