import { tabStorage } from '@quorvex/platform/tabStorage'
import { useGlobalSearchParams, usePathname, useSegments } from 'expo-router'
import { useEffect } from 'react'

const KEY = 'place'

const FORMS = ['(auth)', '(onboarding)']

/**
 * Notes the page in front of the player. Phones reload the forms of signing up while the player reads the
 * code elsewhere, and nothing stands behind a reloaded form.
 */
export function useKeepPlace() {
  const path = usePathname()
  const params = useGlobalSearchParams()
  const segments: string[] = useSegments()
  const inQuery = Object.entries(params).filter(([name]) => !segments.includes(`[${name}]`))
  const query = new URLSearchParams(
    inQuery.map(([name, value]) => [name, String(value)]),
  ).toString()
  const place = FORMS.includes(segments[0] ?? '') ? undefined : path + (query && `?${query}`)
  useEffect(() => {
    if (place) tabStorage.setItem(KEY, place)
  }, [place])
}

export const keptPlace = () => tabStorage.getItem(KEY)
