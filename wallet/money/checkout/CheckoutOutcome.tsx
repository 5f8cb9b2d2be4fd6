import { formatCurrency } from '@quorvex/wallet/core'
import {
  Button,
  CheckCircleIcon,
  ClockCircleIcon,
  Text,
  useTheme,
  View,
  XCircleIcon,
} from '@quorvex/wallet/kit'
import { readNumber } from '../rules/amounts'
import type { TransferEnd } from '../transfers/transferEnd'

type CheckoutOutcomeProps = { end: TransferEnd; onClose: () => void }

export function CheckoutOutcome({ end, onClose }: CheckoutOutcomeProps) {
  const { colors } = useTheme().theme
  const amount = end.kind === 'done' ? formatCurrency(readNumber(end.transaction.amount)) : ''
  const looks = {
    done: {
      icon: <CheckCircleIcon size={64} color={colors.status.success} />,
      title: 'Order Successful',
      text: `Your transaction of ${amount} has been submitted.`,
    },
    failed: {
      icon: <XCircleIcon size={64} color={colors.status.error} />,
      title: 'Order Failed',
      text: 'Your order could not be processed. Please try again or contact support.',
    },
    pending: {
      icon: <ClockCircleIcon size={64} color={colors.primary.default} />,
      title: 'Order Processing',
      text: 'Your order is being processed. This may take a moment.',
    },
    unknown: {
      icon: <ClockCircleIcon size={64} color={colors.primary.default} />,
      title: 'Order Not Confirmed',
      text: 'We couldn’t confirm this order. Your activity tells whether it went through: look there before you pay again.',
    },
  }
  const { icon, title, text } = looks[end.kind]
  return (
    <View gap="md" padding="lg" style={{ alignItems: 'center' }}>
      {icon}
      <Text variant="h3" center role="heading" aria-level={2}>
        {title}
      </Text>
      <Text color="secondary" center role="status">
        {text}
      </Text>
      {amount && (
        <View
          paddingHorizontal="md"
          paddingVertical="xs"
          rounded="full"
          style={{ backgroundColor: colors.status.successSubtle }}
        >
          <Text semibold>{amount}</Text>
        </View>
      )}
      <Button fullWidth onPress={onClose}>
        Close
      </Button>
    </View>
  )
}
