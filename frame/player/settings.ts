/*
 * Reads the player's settings and saves changes to them. The service's response is cached under
 * one key, choices that are still being saved are laid over it, and the rules then turn the result
 * into typed settings or editable rows. A successful save writes its choice into the same cached
 * response.
 */
import { getMySettings, type SettingsResponse, saveMySetting } from '@quorvex/api'
import { patchQuery } from '@quorvex/frame/freshness'
import { usePendingWrites, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'
import {
  applyChoices,
  type Choice,
  FALLBACK_SETTINGS,
  settingRows,
  type TradingSettings,
  tradingSettings,
} from './settingRules'

/**
 * The query key of the notification preferences, which are stored by category. Some settings
 * change several categories at once.
 */
export const PREFERENCES_KEY = ['notificationsV2', 'preferences'] as const

/**
 * Prefetching uses this object too, so both share one cache entry, which stays fresh for five
 * minutes.
 */
export const settingsQuery = {
  queryKey: ['settings', 'me'] as const,
  queryFn: getMySettings,
  staleTime: 300_000,
}

export function useSettingsQuery() {
  return useAccountQuery(settingsQuery)
}

/** Returns the settings with the player's latest choices, even those that are still being saved. */
function useLatestSettings() {
  const { data } = useSettingsQuery()
  // The first match wins in the rules. With "10" stored and "20", then "50" pending, the order
  // becomes 50, 20, 10, so "50" applies.
  const chosen = usePendingWrites<Choice>(settingsQuery.queryKey)
  return data && applyChoices(data, chosen)
}

export function usePlayerSettings(): TradingSettings {
  const settings = useLatestSettings()
  // Until the settings have loaded, callers get usable defaults, such as a stake of 10 dollars.
  return settings ? tradingSettings(settings) : FALLBACK_SETTINGS
}

export function useSettingRows() {
  const { isLoading, isLoadingError, refetch } = useSettingsQuery()
  const settings = useLatestSettings()
  return { rows: settings ? settingRows(settings) : [], isLoading, isLoadingError, refetch }
}

export function useSaveSetting() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationKey: useWriteKey(settingsQuery.queryKey),
    mutationFn: ({ setting_id, value }: Choice) => saveMySetting(setting_id, value),
    itemOf: ({ setting_id }) => setting_id,
    // Keeps the choice in effect once its write is no longer pending, without waiting for another
    // fetch.
    onSuccess: (_response, choice) =>
      patchQuery<SettingsResponse>(queryClient, settingsQuery.queryKey, settings =>
        applyChoices(settings, [choice]),
      ),
    meta: { changes: 'setting', errorTitle: "Couldn't save that setting" },
  })
}
