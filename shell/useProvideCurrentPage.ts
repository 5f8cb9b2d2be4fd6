import { setCurrentPageGetter } from '@quorvex/frame'
import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/**
 * Lets `frame` find out which page is in front, so that a late response navigates only if the player is still
 * on the page that sent the request.
 */
export function useProvideCurrentPage() {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    const current = (): { key: string } | undefined => navigation.getCurrentRoute()
    setCurrentPageGetter(() => current()?.key)
  }, [navigation])
}
