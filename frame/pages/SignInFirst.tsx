import { useApi } from '@quorvex/frame/session'
import { EmptyState, type IconName } from '@quorvex/ui'
import { router } from 'expo-router'
import type { ReactNode } from 'react'

type SignInFirstProps = {
  icon: IconName
  title: string
  /** What waits behind signing in. */
  description: string
  children: ReactNode
}

/** A page that only players have; visitors are shown the way in. */
export function SignInFirst({ icon, title, description, children }: SignInFirstProps) {
  const { ready, authenticated } = useApi()
  if (!ready || authenticated) return children
  return (
    <EmptyState
      icon={icon}
      title={title}
      description={description}
      actionLabel="Sign in / Sign up"
      onAction={() => router.push('/(auth)/phone')}
    />
  )
}
