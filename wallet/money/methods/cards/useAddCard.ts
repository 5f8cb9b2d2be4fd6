import type { CardDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddCard(onAdded: () => void, fallback: string) {
  const { addCard } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, card: CardDetail) =>
    submit<unknown>({
      write: () => addCard(account, card),
      success: 'Card added',
      fallback,
      onDone: onAdded,
    })
  return { onSubmit: add, loading, error }
}
