import {
  useAttributionStore,
  useHydrateAttribution,
} from '@quorvex/features/onboarding/attribution'
import { useGlobalSearchParams } from 'expo-router'
import { useEffect } from 'react'

const CAMPAIGN = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_content', 'utm_term'] as const

/** Remembers the referral code and the campaign of the link that opened the app. */
export function useCaptureAttribution() {
  useHydrateAttribution()
  const params = useGlobalSearchParams()
  const code = first(params.refer) ?? first(params.ref)
  const campaign = CAMPAIGN.map(name => first(params[name]) ?? '').join('|')

  useEffect(() => {
    const values = campaign.split('|')
    const utm = CAMPAIGN.map((name, index) => [name, values[index] ?? ''])
    const given = utm.filter(([, value]) => value)
    useAttributionStore.getState().capture(code, Object.fromEntries(given))
  }, [code, campaign])
}

/** A parameter given more than once counts by its first value. */
function first(value: string | string[] | undefined): string | undefined {
  return Array.isArray(value) ? value[0] : value
}
