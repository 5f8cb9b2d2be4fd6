/*
 * Sends a new card and calls `onAdded` once it has been added.
 */
import { type CardDetail, type PaymentAccount, WalletApi } from '@quorvex/api'
import { useSubmit } from '../useSubmit'

export function useAddCard(onAdded: () => void, fallback: string) {
  const { loading, error, submit } = useSubmit({
    write: (card: [PaymentAccount, CardDetail]) => WalletApi.addCardAccount(...card),
    changes: 'paymentMethod',
    success: 'Card added',
    fallback,
  })
  // Packs both records into one tuple, because `submit` takes a single value. `write` spreads it
  // again in the same order.
  const onSubmit = (...card: [PaymentAccount, CardDetail]) => submit(card, { onSuccess: onAdded })
  return { onSubmit, loading, error }
}
