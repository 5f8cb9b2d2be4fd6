import type { OrderPlacementResult } from '@quorvex/api'

export function assertPlaced(result: OrderPlacementResult): OrderPlacementResult {
  // A refused order arrives as a successful response.
  if (result.placement_status !== 'failed') return result
  throw new Error(result.error ?? result.message ?? 'Order was not placed')
}
