import type { MarketType } from '@quorvex/api'
import { PayButton } from '@quorvex/exchange/gate'
import { formatMoney } from '@quorvex/ui'
import type { ComponentProps } from 'react'

type AcceptButtonProps = Omit<
  ComponentProps<typeof PayButton>,
  'title' | 'sheetTitle' | 'commitLabel' | 'spend'
> & {
  title?: string
  /** The player's stake. */
  amount: number | undefined
  marketType?: MarketType
}

export function AcceptButton({
  title = 'Accept',
  amount = 0,
  marketType,
  ...button
}: AcceptButtonProps) {
  return (
    <PayButton
      {...button}
      title={title}
      sheetTitle="Accept challenge"
      spend={{ amount, marketType, isAcceptingChallenge: true }}
      commitLabel={`Accept for ${formatMoney(amount)}`}
      variant="money"
      style={{ flex: 1 }}
    />
  )
}
