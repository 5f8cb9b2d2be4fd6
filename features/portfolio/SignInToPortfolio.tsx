import { SignInFirst } from '@quorvex/frame'
import type { ReactNode } from 'react'

/** For what only players have there: visitors are shown the way in. */
export function SignInToPortfolio({ children }: { children: ReactNode }) {
  return (
    <SignInFirst
      icon="briefcase"
      title="Your portfolio"
      description="Sign in to place orders and track your positions."
    >
      {children}
    </SignInFirst>
  )
}
