import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'

let installId: Promise<string> | undefined

/** The install id: made once, kept for the life of the install. */
export function getDistinctID(): Promise<string> {
  installId ??= findOrMakeInstallId().catch(error => {
    installId = undefined
    throw error
  })
  return installId
}

async function findOrMakeInstallId(): Promise<string> {
  const stored = await storage.get('distinct_id')
  if (stored) return stored
  const made = randomId()
  // Nobody waits for the write: an id that could not be kept serves until the next start.
  void storage.set('distinct_id', made).catch(() => undefined)
  return made
}
