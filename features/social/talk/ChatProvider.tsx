import type { ReactNode } from 'react'

/** Hosts the one chat sheet of the app. */
export function ChatProvider({ children }: { children: ReactNode }) {
  return children
}
