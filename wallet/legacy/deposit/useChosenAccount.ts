import type { PaymentAccount } from '@quorvex/api'
import { useState } from 'react'

/** Selects the first account until the player chooses another one. A new list doesn't change the selection. */
export function useChosenAccount([first]: PaymentAccount[]) {
  const [chosen, choose] = useState<PaymentAccount>()
  if (!chosen && first) choose(first)
  return [chosen, choose] as const
}
