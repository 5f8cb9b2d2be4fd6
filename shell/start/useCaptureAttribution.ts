import { useAttributionStore, useHydrateAttribution } from '@quorvex/frame/attribution'
import { useGlobalSearchParams } from 'expo-router'
import { useEffect } from 'react'

const CAMPAIGN_PARAMS = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_content',
  'utm_term',
] as const

/** Remembers the referral code and the campaign of the link that opened the app. */
export function useCaptureAttribution() {
  useHydrateAttribution()
  const params = useGlobalSearchParams()
  const code = firstValue(params.refer) ?? firstValue(params.ref)
  const campaignEntries = CAMPAIGN_PARAMS.flatMap(name => {
    const value = firstValue(params[name])
    return value ? [[name, value]] : []
  })
  // As a string, so that the effect runs only when a value has changed.
  const campaign = JSON.stringify(Object.fromEntries(campaignEntries))

  useEffect(() => {
    useAttributionStore.getState().capture(code, JSON.parse(campaign))
  }, [code, campaign])
}

/** Returns the first value of a parameter that the URL contains more than once. */
function firstValue(value: string | string[] | undefined): string | undefined {
  return Array.isArray(value) ? value[0] : value
}
