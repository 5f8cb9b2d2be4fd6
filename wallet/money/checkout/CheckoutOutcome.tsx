/*
 * Tells the player how an order ended, with an icon, a title and a text that screen readers
 * announce. The transaction's status sorts it into successful, failed or still processing. A
 * missing transaction means that no answer came, and gets the same wording as a transfer without a
 * response.
 */
import type { PaymentTransaction } from '@quorvex/api'
import { Announced } from '@quorvex/platform/Announced'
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
import { NO_RESPONSE_TEXT } from '../transfers/TransferOutcome'

type CheckoutOutcomeProps = { transaction?: PaymentTransaction; onClose: () => void }

/**
 * A pending payment counts as done here: the text only says that the transaction has been
 * submitted.
 */
const DONE = ['posted', 'settled', 'pending']
const FAILED = ['failed', 'error', 'cancelled']

export function CheckoutOutcome({ transaction, onClose }: CheckoutOutcomeProps) {
  const { colors } = useTheme().theme
  // Without a transaction the status matches neither list, which leads to the last case below.
  const { status = '' } = transaction ?? {}
  // Serves as both text and flag: it is false unless the order succeeded. A posted transaction of
  // 25 gives the formatted 25, which appears in the sentence and in the badge.
  const amount = DONE.includes(status) && formatCurrency(transaction?.amount ?? 0)
  // Any status outside both lists is shown as processing, so a status that is new to the app is
  // never reported as a success or a failure.
  const { icon, title, text } = amount
    ? {
        icon: <CheckCircleIcon size={64} color={colors.status.success} />,
        title: 'Order Successful',
        text: `Your transaction of ${amount} has been submitted.`,
      }
    : FAILED.includes(status)
      ? {
          icon: <XCircleIcon size={64} color={colors.status.error} />,
          title: 'Order Failed',
          text: 'Your order could not be processed. Please try again or contact support.',
        }
      : {
          icon: <ClockCircleIcon size={64} color={colors.primary.default} />,
          title: transaction ? 'Order Processing' : NO_RESPONSE_TEXT.title,
          text: transaction
            ? 'Your order is being processed. This may take a moment.'
            : NO_RESPONSE_TEXT.message,
        }
  return (
    <View gap="md" padding="lg" style={{ alignItems: 'center' }}>
      {icon}
      <Announced style={{ gap: 16 }}>
        <Text variant="h3" center role="heading" aria-level={2}>
          {title}
        </Text>
        <Text color="secondary" center>
          {text}
        </Text>
      </Announced>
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
