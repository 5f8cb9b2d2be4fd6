import type { ActivityOrder } from '@quorvex/api'

/** The texts for sharing a trade. */
export type ShareContent = {
  /** Sent as the message. */
  headline: string
  /** Shown in the preview of the link. */
  og: { title: string }
  tone: 'win' | 'lose' | 'live' | 'neutral'
}

type SharedTrade = Pick<ActivityOrder, 'title' | 'probability' | 'positions' | 'called_amt'>

/** A matched amount up to this is a rounding error. */
const MAX_ROUNDING_ERROR = 0.01

export function shareContentForOrder({
  title: given,
  probability = 0,
  positions = [],
  called_amt = 0,
}: SharedTrade): ShareContent {
  const title = given?.trim() || 'a trade'
  const titleWithPrice = `${title} at ${Math.round(probability * 100)}¢`
  const result = positions.find(({ result_ind = '' }) => ['win', 'lose'].includes(result_ind))

  if (result?.result_ind === 'win') {
    return { headline: `Won ${title}`, og: { title: `Won ${title} on Quorvex` }, tone: 'win' }
  }
  if (result) {
    const headline = `${title} — did not hit`
    return { headline, og: { title: headline }, tone: 'lose' }
  }
  if (called_amt > MAX_ROUNDING_ERROR) {
    const headline = `On ${titleWithPrice}`
    const isTied = positions.some(({ result_ind }) => result_ind === 'draw')
    return { headline, og: { title: headline }, tone: isTied ? 'neutral' : 'live' }
  }
  return {
    headline: titleWithPrice,
    og: { title: `${titleWithPrice} — open offer` },
    tone: 'neutral',
  }
}
