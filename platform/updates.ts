import {
  checkForUpdateAsync,
  fetchUpdateAsync,
  isEmbeddedLaunch,
  isEnabled,
  reloadAsync,
  runtimeVersion,
  updateId,
  useUpdates,
} from 'expo-updates'

/** Newer code for an installed app: found, downloaded and started without a store. */
export const updates = {
  isEnabled,
  /** The running code came with the install. */
  isEmbedded: isEmbeddedLaunch,
  runtimeVersion: runtimeVersion ?? undefined,
  updateId: updateId ?? undefined,

  /** The manifest of a newer update, if there is one. */
  async check(): Promise<unknown> {
    const { isAvailable, manifest } = await checkForUpdateAsync()
    return isAvailable ? (manifest ?? {}) : undefined
  },
  async fetch(): Promise<void> {
    await fetchUpdateAsync()
  },
  reload: (): Promise<void> => reloadAsync(),
}

/** A downloaded update waits for a restart. */
export function useUpdateIsPending(): boolean {
  return useUpdates().isUpdatePending
}
