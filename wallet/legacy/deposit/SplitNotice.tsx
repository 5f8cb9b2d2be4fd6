/*
 * Shows how a deposit divides into an instant and a held part, with a checkbox to confirm it. The
 * component keeps no state: the parent supplies the split and the tick, and has to store what
 * onChange reports.
 */
import { formatCurrency } from '@quorvex/wallet/core'
import { Text, View } from '@quorvex/wallet/kit'
import { CheckRow } from '@quorvex/wallet/money'
import { ValueRow } from '../ValueRow'

type SplitNoticeProps = {
  /**
   * The two parts must add up to the whole deposit, since the total is computed from them: 50
   * instant and 30 held show 80.
   */
  instant: number
  held: number
  holdDays: number
  isUnderstood: boolean
  onChange: (isUnderstood: boolean) => void
}

/** Tells the player that a part of the deposit is credited later, and asks for confirmation. */
export function SplitNotice({ instant, held, holdDays, isUnderstood, onChange }: SplitNoticeProps) {
  // Formatted once, so that the rows and the sentence to confirm quote identical amounts.
  const [instantText, heldText] = [formatCurrency(instant), formatCurrency(held)]
  return (
    <View variant="card" padding="md" gap="sm" bordered shadow="sm">
      <Text semibold>Instant Deposit Notice</Text>
      <ValueRow label="Available Instantly" value={instantText} />
      <ValueRow label={`Available after settlement (${holdDays} days)`} value={heldText} />
      <ValueRow label="Total Deposit" value={formatCurrency(instant + held)} />
      <CheckRow
        label={`I understand that ${instantText} will instantly be added and ${heldText} will be added after ${holdDays} days.`}
        checked={isUnderstood}
        onChange={onChange}
      />
    </View>
  )
}
