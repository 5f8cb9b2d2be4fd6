import type { DevicePosition, MarketType } from '@quorvex/api'
import { requireAllowedPosition } from '@quorvex/exchange/location'
import { type PaymentKind, type Sender, sendOnce, sendPayment } from '@quorvex/frame/writes'

type PaidWriteOptions = {
  /** Real money or practice coins. Undefined if the write costs nothing. */
  marketType: MarketType | undefined
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paymentKind: PaymentKind | undefined
  whereToCheck: string
}

/**
 * Sends every write that may cost money. For real money it checks the location right before sending, because
 * the player may have moved since the pay button was enabled.
 */
export async function sendPaidWrite<Answer>(
  sender: Sender,
  { marketType, paymentKind, whereToCheck }: PaidWriteOptions,
  send: (location: DevicePosition | undefined) => Promise<Answer>,
): Promise<Answer> {
  const prepare = async () => (marketType === 'FOR_MONEY' ? requireAllowedPosition() : undefined)
  if (paymentKind) return sendPayment(paymentKind, sender, send, prepare)
  const location = await prepare()
  return sendOnce(sender, () => send(location), whereToCheck)
}
