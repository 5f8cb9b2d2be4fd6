import type { ActivityOrder } from '@quorvex/api'

/** The text of a share card. */
export type ShareContent = {
  /** Sent as the message. */
  headline: string
  /** What the preview of a link shows. */
  og: { title: string }
  /** "live" still looks for the other side, "filled" has found it. */
  tone: 'win' | 'lose' | 'live' | 'filled' | 'neutral'
}

type SharedTrade = Pick<
  ActivityOrder,
  'title' | 'probability' | 'positions' | 'called_amt' | 'open_amt' | 'status'
>

/** Less is what rounding left. */
const LEAST_AMOUNT = 0.01

export function shareContentForOrder({
  title: given,
  probability = 0,
  positions = [],
  called_amt = 0,
  open_amt = 0,
  status,
}: SharedTrade): ShareContent {
  const title = given?.trim() || 'a trade'
  const atPrice = `${title} at ${Math.round(probability * 100)}¢`
  const result = positions.find(({ result_ind = '' }) => ['win', 'lose'].includes(result_ind))

  if (result?.result_ind === 'win') {
    return { headline: `Won ${title}`, og: { title: `Won ${title} on Quorvex` }, tone: 'win' }
  }
  if (result) {
    const headline = `${title} — did not hit`
    return { headline, og: { title: headline }, tone: 'lose' }
  }
  if (called_amt > LEAST_AMOUNT) {
    const headline = `On ${atPrice}`
    const isOpen = status !== 'cancelled' && open_amt > LEAST_AMOUNT
    return { headline, og: { title: headline }, tone: isOpen ? 'live' : 'filled' }
  }
  return { headline: atPrice, og: { title: `${atPrice} — open offer` }, tone: 'neutral' }
}
