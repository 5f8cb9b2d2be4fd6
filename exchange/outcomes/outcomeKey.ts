import type { OrderContextHash } from '@quorvex/api'

/** Which contest and whom an outcome's key is about. */
export function readOutcomeKey(hash: OrderContextHash) {
  const [, contestId = '', , , , sideId = ''] = hash.split(':')
  return { contestId, sideId }
}
