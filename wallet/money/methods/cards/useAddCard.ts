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
      lookUp: () =>
        findAccount(
          ({ account_label, card_detail }) =>
            account_label === account.account_label &&
            // The card that it replaces may bear the same number.
            expiryOf(card_detail) === expiryOf(card),
        ),
      success: 'Card added',
      fallback,
      onDone: onAdded,
    })
  return { onSubmit: add, loading, error }
}

/** As in "2029-04". */
function expiryOf(card: CardDetail | undefined): string | undefined {
  return card?.expiration_date.slice(0, 7)
}
