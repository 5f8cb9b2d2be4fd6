export { type H2HChallengeRow, useH2HChallenges } from './holdings/challenges'
export { type ContestHoldings, useContestHoldings } from './holdings/contestHoldings'
export type { HoldingTotals } from './holdings/totals'
export { usePortfolioRealtime } from './live/usePortfolioRealtime'
