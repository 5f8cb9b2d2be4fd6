import { service } from '../transport/service'
import type { AdminServiceKey } from './client'

const SERVICES: AdminServiceKey[] = [
  'AUTH_SVC_API',
  'MK_SVC_API',
  'EVENT_SVC_API',
  'TP_SVC_API',
  'WALLET_SVC_API',
  'SOCIAL_SVC_API',
]

/** Returns the service's list of its admin resources. */
export function fetchServiceRegistry(key: AdminServiceKey) {
  return service(key).get('/v2/admin/registry')
}

/**
 * Returns the lists of all services. Leaves out services that fail, so that one outage doesn't hide the
 * others.
 */
export async function fetchAllRegistries(): Promise<unknown[]> {
  const reads = await Promise.allSettled(SERVICES.map(fetchServiceRegistry))
  return reads.flatMap(read => (read.status === 'fulfilled' ? [read.value] : []))
}
