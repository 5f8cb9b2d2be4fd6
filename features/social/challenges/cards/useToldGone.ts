import { getH2HRequestedV2, type Id } from '@quorvex/api'
import { toast } from '@quorvex/ui'
import { useEffect, useEffectEvent } from 'react'

/** A challenge that is taken back goes from the page, with the question that is open about it. */
export function useToldGone(orderId: Id, isAsked: boolean) {
  const leave = useEffectEvent(() => {
    if (isAsked) void tellIfGone(orderId)
  })
  useEffect(() => () => leave(), [])
}

/** The player may as well have left the page. */
async function tellIfGone(orderId: Id) {
  // Unread is not gone, and the page shows what there is to answer.
  const list = await getH2HRequestedV2().catch(() => undefined)
  if (
    list?.h2h_challenges?.some(({ order_id }) => String(order_id) === String(orderId)) === false
  ) {
    toast.info('That challenge is gone. It can’t be answered any more.')
  }
}
