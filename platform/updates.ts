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

/** Updates of the installed app's code that don't need an app store. */
export const updates = {
  isEnabled,
  /** Whether the running code is that of the installation, and not of a later update. */
  isEmbedded: isEmbeddedLaunch,
  runtimeVersion: runtimeVersion ?? undefined,
  updateId: updateId ?? undefined,

  /** Returns the manifest of a newer update, or undefined if there is none. */
  async check(): Promise<unknown> {
    const { isAvailable, manifest } = await checkForUpdateAsync()
    return isAvailable ? (manifest ?? {}) : undefined
  },
  async fetch(): Promise<void> {
    await fetchUpdateAsync()
  },
  reload: (): Promise<void> => reloadAsync(),
}

/** Whether a downloaded update will be used after the next restart. */
export function useUpdateIsPending(): boolean {
  return useUpdates().isUpdatePending
}
