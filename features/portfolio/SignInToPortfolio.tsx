import { SignInFirst } from '@quorvex/frame'
import type { ReactNode } from 'react'

/** Asks visitors to sign in before they see a page of their portfolio. */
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
