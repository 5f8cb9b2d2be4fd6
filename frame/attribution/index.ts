/** How a player found the app, and what the code they came with offers. */

export { readOfferAhead, useReferralInfo, useReferralLookup } from './referralLookup'
export {
  asReferralCode,
  useAttributionStore,
  useEffectiveReferralCode,
  useHydrateAttribution,
  useReferralCode,
} from './store'
export { welcomeContent } from './welcomeContent'
