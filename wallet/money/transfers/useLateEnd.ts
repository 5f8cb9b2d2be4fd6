import { useWalletActivity } from '@quorvex/wallet/core'
import { endOf, isAtProvider } from './transferEnd'
import type { Transfer } from './useTransfer'

/** Says that nobody knows how a payment ended for no longer than the player's activity doesn't tell. */
export function useLateEnd(transfer: Transfer): Transfer {
  const activity = useWalletActivity()
  const { stage } = transfer
  if (stage.at !== 'result' || stage.end.kind !== 'unknown') return transfer
  const { key } = stage.end
  const made = activity.data?.pages
    .flatMap(page => page.transactions ?? [])
    .find(({ qv_client_id }) => qv_client_id === key)
  if (!made || isAtProvider(made)) return transfer
  return { ...transfer, stage: { at: 'result', end: endOf(made) } }
}
