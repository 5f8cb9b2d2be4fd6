import { tellPage } from '@quorvex/frame'
import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** An answer that comes late leads on only from the page on which it was asked for. */
export function useTellPage() {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    const current = (): { key: string } | undefined => navigation.getCurrentRoute()
    tellPage(() => current()?.key)
  }, [navigation])
}
