import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'

let installId: Promise<string> | undefined

/** Returns the id of this install. It is generated once and stored on the device. */
export function getDistinctID(): Promise<string> {
  installId ??= readOrCreateInstallId().catch(error => {
    installId = undefined
    throw error
  })
  return installId
}

async function readOrCreateInstallId(): Promise<string> {
  const stored = await storage.get('distinct_id')
  if (stored) return stored
  const newId = randomId()
  // Don't wait for the write: if it fails, this id is still good until the next start.
  void storage.set('distinct_id', newId).catch(() => undefined)
  return newId
}
