import { getMySettings, saveMySetting } from '@quorvex/api'
import { useUnanswered, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useAccountQuery } from './accountQuery'
import {
  FALLBACK_SETTINGS,
  settingRows,
  type TradingSettings,
  tradingSettings,
} from './settingRules'

/** What is sent to the player, by category. Some of the settings switch several categories at once. */
export const PREFERENCES_KEY = ['notificationsV2', 'preferences'] as const

export const settingsQuery = {
  queryKey: ['settings', 'me'] as const,
  queryFn: getMySettings,
  staleTime: 300_000,
}

export function useSettingsQuery() {
  return useAccountQuery(settingsQuery)
}

export function usePlayerSettings(): TradingSettings {
  const { data } = useSettingsQuery()
  return data ? tradingSettings(data) : FALLBACK_SETTINGS
}

type Choice = { setting_id: string; value: string }

/** As the player has chosen last, on whichever page, also before the service has answered. */
export function useSettingRows() {
  const { data, isLoading, isLoadingError, refetch } = useSettingsQuery()
  const chosen = useUnanswered<Choice>(settingsQuery.queryKey)
  return { rows: data ? settingRows(data, chosen) : [], isLoading, isLoadingError, refetch }
}

export function useSaveSetting() {
  return useWrite({
    mutationKey: useWriteKey(settingsQuery.queryKey),
    mutationFn: ({ setting_id, value }: Choice) => saveMySetting(setting_id, value),
    itemOf: ({ setting_id }) => setting_id,
    meta: { changes: 'setting', errorTitle: "Couldn't save that setting" },
  })
}
