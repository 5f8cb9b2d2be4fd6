import type { PaymentAccount } from '@quorvex/api'
import { useState } from 'react'

/** The first that may pay, until the player picks another. A new list doesn't change the choice. */
export function useChosenAccount([first]: PaymentAccount[]) {
  const [chosen, choose] = useState<PaymentAccount>()
  if (!chosen && first) choose(first)
  return [chosen, choose] as const
}
