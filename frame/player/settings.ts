import { getMySettings, saveMySetting } from '@quorvex/api'
import { useChoice } from '@quorvex/frame/writes'
import { useAccountQuery } from './accountQuery'
import {
  decidesWhatPays,
  FALLBACK_SETTINGS,
  type SettingChange,
  settingRows,
  type TradingSettings,
  tradingSettings,
  withSetting,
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

export function useSettingRows() {
  const { data, isLoading, isLoadingError, refetch } = useSettingsQuery()
  return { rows: data ? settingRows(data) : [], isLoading, isLoadingError, refetch }
}

export function useSaveSetting() {
  return useChoice({
    queryKey: settingsQuery.queryKey,
    read: getMySettings,
    send: ({ setting_id, value }: SettingChange) => saveMySetting(setting_id, value),
    apply: withSetting,
    waits: decidesWhatPays,
    itemOf: ({ setting_id }) => setting_id,
    changes: 'setting',
    meta: { errorTitle: "Couldn't save that setting" },
  })
}
