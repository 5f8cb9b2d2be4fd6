import type { DevicePosition, MarketType } from '@quorvex/api'
import { lawfulPosition } from '@quorvex/exchange/location'
import { hear, type PaymentKind, type Sender, sendPayment } from '@quorvex/frame/writes'

type Spending = {
  /** Real money or practice coins. Undefined if the write costs nothing. */
  marketType: MarketType | undefined
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paysAgain: PaymentKind | undefined
  shownIn: string
}

/**
 * Sends every write that may cost money. For real money it checks the location right before sending, because
 * the player may have moved since the pay button was enabled.
 */
export async function spend<Answer>(
  sender: Sender,
  { marketType, paysAgain, shownIn }: Spending,
  send: (location: DevicePosition | undefined) => Promise<Answer>,
): Promise<Answer> {
  const prepare = async () => (marketType === 'FOR_MONEY' ? lawfulPosition() : undefined)
  if (paysAgain) return sendPayment(paysAgain, sender, send, prepare)
  const location = await prepare()
  return hear(sender, () => send(location), shownIn)
}
