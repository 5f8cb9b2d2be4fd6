/*
 * Lists the figures of one order, from subtotal and fee to total, followed by its detail lines and
 * the expected settlement. It works from an already assembled selection and loads nothing, so the
 * records that may be missing just leave out their rows.
 */
import { formatLocalDate } from '@quorvex/frame/dates'
import { formatCurrency, getAccountDisplayLabel } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { ValueRow } from '../ValueRow'
import { StatusBadge } from './StatusBadge'
import type { OrderSelection } from './TransactionList'

/**
 * Makes the details optional, so a caller that has only an order can use the component too.
 */
type TransactionDetailProps = Omit<OrderSelection, 'details'> &
  Partial<Pick<OrderSelection, 'details'>>

/** Shows an order and its payment. */
export function TransactionDetail(props: TransactionDetailProps) {
  const { order, transaction, account, details = [] } = props
  const { description, create_datetime, amount, fee_1, fee_1_amount, total_amount } = order
  // Missing amounts are shown as zero, so the subtotal and total rows don't disappear.
  const money = (value?: number) => formatCurrency(value ?? 0)
  const settlesAt = transaction?.estimated_settle_datetime
  // The payment's status takes precedence over the order's, and an empty one falls back as well.
  // The fee row needs an amount above 0, and its label falls back to "Fee".
  return (
    <View variant="card" padding="lg" gap="sm" bordered>
      <Text variant="h3" role="heading" aria-level={2}>
        {description}
      </Text>
      <ValueRow
        label="Status"
        value={<StatusBadge status={transaction?.status || order.status} />}
      />
      <ValueRow
        label="Date"
        value={create_datetime ? formatLocalDate(create_datetime, 'dateTime') : ''}
      />
      {account && <ValueRow label="Account" value={getAccountDisplayLabel(account)} />}
      <ValueRow label="Subtotal" value={money(amount)} />
      {(fee_1_amount ?? 0) > 0 && <ValueRow label={fee_1 || 'Fee'} value={money(fee_1_amount)} />}
      <DividerLine />
      <ValueRow label="Total" value={money(total_amount)} />
      {details.length > 0 && (
        <Text variant="label" color="tertiary" style={{ marginTop: 8 }}>
          Detail Lines
        </Text>
      )}
      {details.map(line => (
        <ValueRow
          key={line.transaction_detail_id}
          label={line.description}
          value={money(line.amount)}
        />
      ))}
      {settlesAt && <ValueRow label="Est. Settlement" value={formatLocalDate(settlesAt, 'date')} />}
    </View>
  )
}

/**
 * Takes its colour from the theme, so it matches the default borders.
 */
export function DividerLine() {
  const { theme } = useTheme()
  return <View style={{ height: 1, backgroundColor: theme.colors.border.default }} />
}
