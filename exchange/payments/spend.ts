import type { DevicePosition, MarketType } from '@quorvex/api'
import { lawfulPosition } from '@quorvex/exchange/location'
import { hear, type PaymentKind, type Sender, sendPayment } from '@quorvex/frame/writes'

type Spending = {
  /** What pays: nothing does where this is absent. */
  marketType: MarketType | undefined
  /** For what pays again each time it is sent. */
  paysAgain: PaymentKind | undefined
  shownIn: string
}

/**
 * The one way out for whatever may cost money. For real money the place is looked up as it leaves: the device may have
 * been taken where that isn't lawful since the gate has opened.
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
