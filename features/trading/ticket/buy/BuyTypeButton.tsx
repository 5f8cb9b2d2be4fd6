/*
 * Adapts the shared order type picker to a buy: the options depend on whether the market is
 * liquid, and a practice order locks the button and announces a fixed market order.
 */
import { type OrderType, OrderTypeButton } from '../fields/OrderTypeButton'
import { buyTypeOptions } from '../fields/orderTypes'

type BuyTypeButtonProps = {
  type: OrderType
  isLiquid: boolean
  isPractice: boolean
  onChange: (type: OrderType) => void
}

/**
 * Spoken as part of the button's label, so each order type needs an entry here.
 */
const TYPE_LABELS = { market: 'Market order', limit: 'Limit order', h2h: 'Head-to-head' }

export function BuyTypeButton({ type, isLiquid, isPractice, onChange }: BuyTypeButtonProps) {
  return (
    <OrderTypeButton
      value={type}
      options={buyTypeOptions(isLiquid)}
      onChange={onChange}
      label={
        isPractice
          ? 'Order type: Market order. Zelto Coin orders always fill at the market.'
          : `Order type: ${TYPE_LABELS[type]}. Change`
      }
      isDisabled={isPractice}
      title="Order type"
      subtitle="How this order reaches the market"
    />
  )
}
