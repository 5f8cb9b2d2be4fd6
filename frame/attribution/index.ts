/** How a player found the app: the referral code and campaign that brought them, and what the code offers. */

export { prefetchOffer, useReferralInfo, useReferralLookup } from './referralLookup'
export {
  parseReferralCode,
  useAttributionStore,
  useEffectiveReferralCode,
  useHydrateAttribution,
  useReferralCode,
} from './store'
export { welcomeContent } from './welcomeContent'
