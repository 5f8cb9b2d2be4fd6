import { useState } from 'react'

/** What the player chose or typed for one payment method. It is not said of the next one. */
export function useChoiceFor<Choice>(accountId: string | undefined) {
  const [made, setMade] = useState<{ accountId: string | undefined; choice?: Choice }>()
  const choice = made && made.accountId === accountId ? made.choice : undefined
  return [choice, (choice?: Choice) => setMade({ accountId, choice })] as const
}
