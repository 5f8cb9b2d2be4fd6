import { useApi } from '@quorvex/frame/session'
import { EmptyState, type IconName } from '@quorvex/ui'
import { router } from 'expo-router'
import type { ReactNode } from 'react'

type SignInFirstProps = {
  icon: IconName
  title: string
  /** What visitors can do here after signing in. */
  description: string
  children: ReactNode
}

/** Shows its children to signed-in players, and a sign-in button to visitors. */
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
