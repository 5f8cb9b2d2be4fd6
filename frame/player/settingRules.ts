import type { PlayerSetting, SettingDefinition, SettingsResponse } from '@quorvex/api'
import { type BalanceKind, isBalanceKind } from './balances'
import { normalizeOddsFormat, type OddsFormat } from './oddsFormat'

export type TradingSettings = {
  /** The player's usual stake in dollars. */
  unitSize: number
  /** How far the price of an order may move against the player, as a fraction of the price. */
  collarPct: number
  pricePreference: OddsFormat
  balancePreference: BalanceKind
}

/** One setting as the player can edit it. */
export type SettingRow = {
  setting_id: string
  name: string
  label: string
  description?: string
  group: SettingGroup
  optionType: string
  options: string[]
  value: string
  /** Whether the player hasn't chosen a value, so that the default applies. */
  isDefault: boolean
}

export type SettingGroup = 'trading' | 'notifications' | 'privacy' | 'other'

const MAX_COLLAR_PCT = 0.05

export const FALLBACK_SETTINGS: TradingSettings = {
  unitSize: 10,
  collarPct: 0.02,
  pricePreference: 'cents',
  balancePreference: 'cash',
}

const SETTING_GROUPS = new Map<string, SettingGroup>([
  ['unit_size', 'trading'],
  ['collar_pct', 'trading'],
  ['price_preference', 'trading'],
  ['balance_preference', 'trading'],
  ['order_notifications', 'notifications'],
  ['competition_notifications', 'notifications'],
  ['social_notifications', 'notifications'],
  ['share_orders', 'privacy'],
  ['share_social', 'privacy'],
])

export function tradingSettings({ settings = [], player_settings }: SettingsResponse) {
  // Ignore the status: a setting that is no longer offered still applies.
  const chosen = (name: string) => {
    const definition = settings.find(({ setting }) => setting === name)
    return definition && chosenOption(definition, player_settings)
  }
  const balance = chosen('balance_preference')
  return {
    unitSize:
      parseAmount(chosen('unit_size'), FALLBACK_SETTINGS.unitSize) || FALLBACK_SETTINGS.unitSize,
    collarPct: Math.min(
      MAX_COLLAR_PCT,
      parseAmount(chosen('collar_pct'), FALLBACK_SETTINGS.collarPct),
    ),
    pricePreference: normalizeOddsFormat(chosen('price_preference')),
    balancePreference: isBalanceKind(balance) ? balance : FALLBACK_SETTINGS.balancePreference,
  } satisfies TradingSettings
}

export type Choice = { setting_id: string; value: string }

/** Applies choices that are still being saved to the service's response. The latest choice comes last. */
export function applyChoices(response: SettingsResponse, chosen: Choice[]): SettingsResponse {
  const unsaved = chosen.map(({ setting_id, value }) => ({ setting_id, selected_option: value }))
  return {
    ...response,
    player_settings: [...unsaved.reverse(), ...(response.player_settings ?? [])],
  }
}

export function settingRows({ settings = [], player_settings }: SettingsResponse): SettingRow[] {
  return settings
    .filter(({ status }) => status === 'active')
    .map(definition => ({
      setting_id: String(definition.setting_id),
      name: definition.setting,
      label: definition.setting_label || definition.setting,
      description: definition.setting_description || undefined,
      group: SETTING_GROUPS.get(definition.setting) ?? 'other',
      optionType: definition.option_type ?? '',
      options: definition.setting_options ?? [],
      value: chosenOption(definition, player_settings) ?? '',
      isDefault: !findChoice(definition, player_settings),
    }))
}

/** Returns the stakes that players can choose with one tap: one, two and three units. */
export function quickAmounts(unitSize: number | undefined) {
  const isUsable = unitSize !== undefined && Number.isFinite(unitSize) && unitSize > 0
  const unit = isUsable ? unitSize : FALLBACK_SETTINGS.unitSize
  return [1, 2, 3].map(units => ({
    amount: Math.round(unit * units * 100) / 100,
    label: `${units}x`,
  }))
}

function chosenOption(definition: SettingDefinition, choices?: PlayerSetting[]) {
  return findChoice(definition, choices)?.selected_option ?? definition.default_option
}

function findChoice({ setting_id }: SettingDefinition, choices: PlayerSetting[] = []) {
  return choices.find(
    choice => String(choice.setting_id) === String(setting_id) && choice.status !== 'inactive',
  )
}

function parseAmount(text: string | undefined, fallback: number): number {
  const number = Number.parseFloat(text ?? '')
  return Number.isFinite(number) && number >= 0 ? number : fallback
}
