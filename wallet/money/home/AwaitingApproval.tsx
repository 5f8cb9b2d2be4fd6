/*
 * Lists the payments that still wait for approval and lets the player continue or cancel each one.
 * The list is derived from the wallet's activity, so a payment disappears when that data no longer
 * reports it as waiting. Once none is left, the component renders nothing and closes the redirect
 * page.
 */
import type { PaymentTransaction } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { Button, Card, HStack, Text, toast, useTheme, VStack } from '@quorvex/ui'
import { formatCurrency, useWalletActivity } from '@quorvex/wallet/core'
import { useEffect } from 'react'
import { readNumber } from '../rules/amounts'
import { BlockedPage } from '../transfers/BlockedPage'
import { closeRedirect, openRedirect } from '../transfers/redirectPage'
import { callOff } from '../transfers/runOrder'
import { STILL_OPEN, tellAside } from '../transfers/useTransfer'
import { awaitingApproval } from './activityRows'

/** The way back to payments that the player has left at a provider's page. */
export function AwaitingApproval() {
  const activity = useWalletActivity()
  const payments = awaitingApproval(activity.data?.pages)
  const isOver = payments.length === 0
  // Depends on the boolean and not on the list, so it runs on mount and when the list turns empty
  // or stops being empty, but not when one of several payments goes away.
  useEffect(() => {
    if (isOver) void closeRedirect()
  }, [isOver])

  if (isOver) return null
  return (
    <VStack>
      {payments.map(payment => (
        <Payment key={payment.transaction_id} payment={payment} />
      ))}
      <BlockedPage />
    </VStack>
  )
}

function Payment({ payment }: { payment: PaymentTransaction }) {
  const { theme } = useTheme()
  const { transaction_type, redirect_url = '', description, amount } = payment
  // A call that succeeds doesn't mean that the payment has ended. If the result is still
  // 'pending', the player gets a warning; any other end is passed on to `tellAside`. "Continue" is
  // disabled meanwhile, so the approval page can't be opened from here during a cancellation.
  const cancellation = useWrite({
    mutationFn: () => callOff(payment),
    onSuccess: end => {
      if (end.kind === 'pending') toast.warning(STILL_OPEN)
      else tellAside('payment', end)
    },
    meta: { changes: 'transfer' },
  })
  return (
    <Card gap="sm">
      <Text variant="bodyMedium">
        {`${description || 'Payment'} of ${formatCurrency(readNumber(amount))}`}
      </Text>
      <Text variant="caption" color="textSecondary">
        {transaction_type === 'credit'
          ? 'It waits for you to approve it. Until then it’s set aside from your balance.'
          : 'Nothing has moved yet: it waits for you to approve it.'}
      </Text>
      <HStack gap="sm">
        <Button
          title="Continue"
          size="sm"
          rightIcon="external-link"
          disabled={cancellation.isPending}
          onPress={() => void openRedirect(redirect_url, theme)}
        />
        <Button
          title="Cancel"
          size="sm"
          variant="ghost"
          loading={cancellation.isPending}
          onPress={() => cancellation.mutate()}
        />
      </HStack>
    </Card>
  )
}
