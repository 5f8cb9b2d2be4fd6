import { type OrderType, OrderTypeButton } from '../fields/OrderTypeButton'
import { buyTypes, PRACTICE_NOTE } from './orderTypes'

type BuyTypeButtonProps = {
  type: OrderType
  isLiquid: boolean
  isPractice: boolean
  onChange: (type: OrderType) => void
}

const SPOKEN = { market: 'Market order', limit: 'Limit order', h2h: 'Head-to-head' }

export function BuyTypeButton({ type, isLiquid, isPractice, onChange }: BuyTypeButtonProps) {
  // A challenge can be one for practice, too, and be given up again.
  const isFixed = isPractice && type !== 'h2h'
  return (
    <OrderTypeButton
      value={type}
      options={buyTypes(isLiquid, isPractice)}
      onChange={onChange}
      label={
        isFixed
          ? `Order type: Market order. ${PRACTICE_NOTE}.`
          : `Order type: ${SPOKEN[type]}. Change`
      }
      isDisabled={isFixed}
      title="Order type"
      subtitle="How this order reaches the market"
    />
  )
}
