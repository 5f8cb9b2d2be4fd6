/*
 * Both tests run `deductPayment` against a real `QueryClient` and control the balance request by
 * hand, which lets a payment fall before, after or during a read. Each clears its client at the
 * end.
 */
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { refetchQuery } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { deductPayment } from './deductPayment'

const CASH = { paidFrom: 'cash' } as PaymentApproval

test('a payment is subtracted from a loaded balance, but not from one that is still loading', async () => {
  const queryClient = new QueryClient()
  const balance = () => queryClient.getQueryData(walletKeys.balance)
  const pay = () => deductPayment(queryClient, { ...CASH, amount: 40 })

  // Holds the resolver of the pending request, so that the test decides when the balance arrives.
  let answer = (_balance: object) => {}
  const reading = queryClient.fetchQuery({
    queryKey: walletKeys.balance,
    queryFn: () => new Promise<object>(resolve => (answer = resolve)),
  })
  // No balance is cached yet, so the payment changes nothing and the first read goes on.
  await pay()
  expect(balance()).toBeUndefined()

  // The balance comes as text: '60.00' less 40 is cached as the number 20, and the promo balance
  // stays at 5.
  answer({ player_balance: { balance: '60.00', promo_balance: 5 } })
  const read = await reading
  const giveBack = await pay()
  expect(balance()).toEqual({ player_balance: { balance: 20, promo_balance: 5 } })
  giveBack()
  expect(balance()).toEqual(read)
  queryClient.clear()
})

test('a payment cancels a refetch of the balance, which could bring back the paid amount', async () => {
  const queryClient = new QueryClient()
  // This request never settles, so no answer can end the reading below.
  const queryFn = jest.fn(() => new Promise<object>(() => undefined))
  const initialData = { player_balance: { balance: 60 } }
  const pill = new QueryObserver(queryClient, {
    queryKey: walletKeys.balance,
    queryFn,
    initialData,
  })
  const leave = pill.subscribe(() => undefined)
  const reading = refetchQuery(queryClient, walletKeys.balance)
  // `initialData` matters here: only a query that already has data is cancelled.
  await deductPayment(queryClient, { ...CASH, amount: 40 })
  await reading
  expect(queryFn).toHaveBeenCalledTimes(1)
  leave()
  queryClient.clear()
})
