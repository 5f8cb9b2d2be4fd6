/*
 * Shows a card for each unanswered payment of one direction, deposit or withdrawal. The entries
 * come from `useUnheard`, lose those that `findPayment` finds by their id, and are then sorted out
 * by what their trail says.
 */
import { useUnheard } from '@quorvex/frame/writes'
import { Card, Text } from '@quorvex/ui'
import { formatCurrency } from '@quorvex/wallet/core'
import { isDeposit, type TransferTrail } from './sendTransfer'
import { useFindPayment } from './useSettledTransfer'

/** Says of payments that have left, here or before a reload, that nobody knows yet how they ended. */
export function UnheardPayments({ name }: { name: 'deposit' | 'withdrawal' }) {
  const findPayment = useFindPayment()
  // This name has to equal the `name` of the write kind in `sendTransfer.ts`, since the cast below
  // relies on its trail.
  return useUnheard('transfer')
    .filter(({ id }) => !findPayment(id))
    .map(({ trail }) => trail as TransferTrail)
    .filter(trail => isDeposit(trail) === (name === 'deposit'))
    .map(({ account_id, total }) => (
      <Card key={`${account_id} ${total}`} gap="xs" tone="sunken">
        <Text variant="bodyMedium">
          {`Your ${name} of ${formatCurrency(total)} has no answer yet`}
        </Text>
        <Text variant="caption" color="textSecondary">
          Your activity will tell how it ended. Sending the same once more asks for its answer: it’s
          paid only once.
        </Text>
      </Card>
    ))
}
