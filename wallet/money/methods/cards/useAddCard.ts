import type { CardDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddCard(onAdded: () => void, fallback: string) {
  const { addCard } = useAccounts()
  const { loading, error, submit } = useSubmit({
    write: (card: [PaymentAccount, CardDetail]) => addCard(...card),
    changes: 'paymentMethod',
    success: 'Card added',
    fallback,
  })
  const onSubmit = (...card: [PaymentAccount, CardDetail]) => submit(card, { onSuccess: onAdded })
  return { onSubmit, loading, error }
}
