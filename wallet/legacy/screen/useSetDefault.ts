/*
 * Returns the mutate function of a write that makes a payment method the default. Toasts for
 * success and failure are handled here, and callers can add an onSuccess for their own next step.
 */
import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/wallet/kit'

export function useSetDefault() {
  return useWrite({
    mutationFn: ({ account_id }: PaymentAccount) => WalletApi.updateDefaultAccount(account_id),
    itemOf: ({ account_id }) => account_id,
    onSuccess: () => toast.success('Default account updated'),
    onError: failure => toast.error(errorMessage(failure, 'Failed to set default')),
    meta: { changes: 'paymentMethod', silent: true },
  }).mutate
}
