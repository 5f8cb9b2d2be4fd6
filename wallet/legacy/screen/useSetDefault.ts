import type { PaymentAccount } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useAccounts } from '@quorvex/wallet/core'
import { toast } from '@quorvex/wallet/kit'

/** Resolves to whether the account has become the default one. */
export function useSetDefault() {
  const { setDefault } = useAccounts()
  return ({ account_id }: PaymentAccount) =>
    setDefault(account_id).then(
      () => {
        toast.success('Default account updated')
        return true
      },
      failure => {
        toast.error(errorMessage(failure, 'Failed to set default'))
        return false
      },
    )
}
