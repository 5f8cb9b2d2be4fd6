/** The bet slip, which holds the outcome that the player has picked to trade. */

export { dismissSlip, subtitleOf, titleOf } from './activeSlip'
export type { ChallengeTarget, ExpiryConfig } from './terms'
export { useChallengeIntent } from './useChallengeIntent'
export {
  SLIP_BAR_HEIGHT,
  useBarAboveTabs,
  usePageFooter,
  useScrollBottomPadding,
  useSlipBarRoom,
} from './useScrollBottomPadding'
export { type SlipSelection, useSlip, useSlipIsOpen } from './useSlip'
