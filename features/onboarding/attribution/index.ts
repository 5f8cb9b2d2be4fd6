export {
  useAttributionStore,
  useEffectiveReferralCode,
  useHydrateAttribution,
  useReferralCode,
} from './store'
