/** Tips that explain the app while it's being used, and the guide. */
export { daysSinceSignUp, GRADUATE_AFTER_DAYS } from './eligibility'
export type { EvidenceKey } from './evidence'
export {
  EXPIRY_EXPLAINED,
  type GuidanceItem,
  PORTFOLIO_SHAPE,
  PRICES_ARE_CENTS,
  WHO_SEES_YOUR_TRADES,
  YOU_CAN_SELL,
} from './items'
export { Primer, PrimerSlot } from './Primer'
export {
  prefetchGuidance,
  useGraduate,
  useGuidanceState,
  useGuidanceWriter,
} from './queries'
export { useHasTurnedTipsOn } from './tipsTurnedOn'
export { useEvidence, useRecordEvidence } from './useEvidence'
