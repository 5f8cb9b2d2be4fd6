import type { CardDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

/** Stores a card. It may be there all the same when the answer was lost. */
export function useAddCard(onAdded: () => void, fallback: string) {
  const { addCard, findAccount } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, card: CardDetail) =>
    submit<unknown>({
      write: () => addCard(account, card),
      lookUp: () => findAccount(({ account_label }) => account_label === account.account_label),
      success: 'Card added',
      fallback,
      onDone: onAdded,
    })
  return { onSubmit: add, loading, error }
}
