import { getMySettings, saveMySetting } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { useMutationState } from '@tanstack/react-query'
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

/** The settings have the same ids for everybody. */
const choosing = (playerId?: string) => ['setting', playerId]

/** As the player has chosen last, on whichever page, also before the service has answered. */
export function useSettingRows() {
  const { data, isLoading, isLoadingError, refetch } = useSettingsQuery()
  const { playerId } = useApi()
  const chosen = useMutationState({
    filters: { mutationKey: choosing(playerId), status: 'pending' },
    select: ({ state }) => state.variables as Choice,
  })
  return { rows: data ? settingRows(data, chosen) : [], isLoading, isLoadingError, refetch }
}

export function useSaveSetting() {
  const { playerId } = useApi()
  return useWrite({
    mutationKey: choosing(playerId),
    mutationFn: ({ setting_id, value }: Choice) => saveMySetting(setting_id, value),
    itemOf: ({ setting_id }) => setting_id,
    meta: { changes: 'setting', errorTitle: "Couldn't save that setting" },
  })
}
