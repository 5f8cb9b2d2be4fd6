/** The bet slip, which holds the outcome that the player has picked to trade. */

export { dismissSlip, selectionSubtitle, selectionTitle } from './activeSlip'
export type { ChallengeTarget, ExpiryConfig } from './terms'
export { useChallengeIntent } from './useChallengeIntent'
export {
  SLIP_BAR_HEIGHT,
  useChallengeBar,
  usePageFooter,
  useScrollBottomPadding,
  useSlipBarSpace,
} from './useScrollBottomPadding'
export { type SlipSelection, useIsSlipOpen, useSlip } from './useSlip'
