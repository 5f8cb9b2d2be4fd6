import { useWalletActivity } from '@quorvex/wallet/core'
import { endOf, isAtProvider } from './transferEnd'
import type { Transfer } from './useTransfer'

/** Gives the payment of a key, as soon as the player's activity shows it. */
export function useFindPayment() {
  const { data } = useWalletActivity()
  const payments = data?.pages.flatMap(page => page.transactions ?? []) ?? []
  return (key: string) => payments.find(({ qv_client_id }) => qv_client_id === key)
}

/** Says that nobody knows how a payment ended for no longer than the activity doesn't tell. */
export function useSettledTransfer(transfer: Transfer): Transfer {
  const findPayment = useFindPayment()
  const { stage } = transfer
  if (stage.at !== 'result' || !('key' in stage.end)) return transfer
  const made = findPayment(stage.end.key)
  if (!made || isAtProvider(made)) return transfer
  return { ...transfer, stage: { at: 'result', end: endOf(made) } }
}
