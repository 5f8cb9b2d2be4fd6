import type { MarketType } from '@quorvex/api'
import { PayButton } from '@quorvex/exchange/gate'
import { formatMoney } from '@quorvex/ui'
import type { ComponentProps } from 'react'

type AcceptButtonProps = Omit<
  ComponentProps<typeof PayButton>,
  'title' | 'about' | 'commitLabel' | 'spend'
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
      about="Accept challenge"
      spend={{ amount, marketType, isAcceptance: true }}
      commitLabel={`Accept for ${formatMoney(amount)}`}
      variant="money"
      style={{ flex: 1 }}
    />
  )
}
