import type { ReactNode } from 'react'

/** What the shell hosts of the social features. Each draws nothing until it is built. */

export function ChatProvider({ children }: { children: ReactNode }) {
  return children
}

export function ChallengeIntentBar() {
  return null
}

export function PendingChallengeBar() {
  return null
}
