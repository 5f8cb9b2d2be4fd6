/*
 * Defines the settings a player can change, and reads and writes the choices. Most choices live in
 * `player.settings`, keyed by setting id, and only when they were set; a missing entry means the
 * default. The three notification settings are instead read from and written to the push channels
 * in the player's notification preferences. `changeSetting` checks an option before it is stored,
 * and `audienceOf` relies on that when it reads who may see trades and posts.
 */
import { Refusal } from '@quorvex/service/world'
import type { Player } from './state'

type Definition = {
  /**
   * The key under which a choice is stored. Changing an id would detach the choices already stored
   * under it.
   */
  setting_id: string
  setting: string
  setting_label: string
  setting_description: string
  /** "select" offers the options, "number" accepts any amount. */
  option_type: 'select' | 'number'
  /**
   * Empty for a number, which is checked against a range instead.
   */
  setting_options: string[]
  /**
   * A string even for numbers, because choices are stored as strings.
   */
  default_option: string
  status: 'active'
}

const AUDIENCE = ['public', 'followers', 'private']
const ON_OFF = ['on', 'off']

/**
 * In each entry the spread comes first, so that later fields can override it. `unit_size` depends
 * on this to turn 'select' into 'number'.
 */
export const SETTINGS: Definition[] = [
  {
    ...select('1', 'unit_size', [], '10'),
    option_type: 'number',
    setting_label: 'Unit size',
    setting_description: 'What you usually put on a trade, in dollars.',
  },
  {
    ...select('2', 'collar_pct', ['0', '0.01', '0.02', '0.03', '0.05'], '0.02'),
    setting_label: 'Price protection',
    setting_description: 'How far the price may move while your order is on its way.',
  },
  {
    ...select('3', 'price_preference', ['cents', 'american', 'percent'], 'cents'),
    setting_label: 'Price format',
    setting_description: 'How prices are written across the app.',
  },
  {
    ...select('4', 'balance_preference', ['cash', 'promo', 'zelto'], 'cash'),
    setting_label: 'Balance',
    setting_description: 'What your orders are paid from.',
  },
  {
    ...select('5', 'order_notifications', ON_OFF, 'on'),
    setting_label: 'Orders',
    setting_description: 'Fills, expiries and settled positions.',
  },
  {
    ...select('6', 'competition_notifications', ON_OFF, 'on'),
    setting_label: 'Contests',
    setting_description: 'Invites, activity and results.',
  },
  {
    ...select('7', 'social_notifications', ON_OFF, 'on'),
    setting_label: 'Social',
    setting_description: 'Replies, reactions and new followers.',
  },
  {
    ...select('8', 'share_orders', AUDIENCE, 'followers'),
    setting_label: 'Trades',
    setting_description: 'Who sees what you traded.',
  },
  {
    ...select('9', 'share_social', AUDIENCE, 'followers'),
    setting_label: 'Posts',
    setting_description: 'Who sees what you post.',
  },
]

/**
 * These settings turn the push notifications of several categories on or off. They aren't stored
 * themselves, but derived from the notification preferences, so that both always agree.
 */
const PUSH_CATEGORIES: Record<string, string[]> = {
  order_notifications: ['trading.fills', 'trading.settlement', 'trading.expiry'],
  competition_notifications: ['contests.invites', 'contests.activity', 'contests.results'],
  social_notifications: ['social.mentions', 'social.reactions', 'social.follows'],
}

/** Returns the player's choices by setting id. Settings at their default are missing. */
export function choicesOf(player: Player): Map<string, string> {
  // A copy, so that the derived 'off' entries don't end up in the stored settings.
  const choices = new Map(player.settings)
  for (const { setting, setting_id } of SETTINGS) {
    const pushes = pushPreferencesOf(player, setting)
    // One channel still on keeps the setting at its default, 'on': with fills off but expiries on,
    // `order_notifications` is missing from the result. The length check matters because `every`
    // is true for an empty list, which would turn `unit_size` to 'off'.
    if (pushes.length > 0 && pushes.every(({ push }) => !push)) choices.set(setting_id, 'off')
  }
  return choices
}

function pushPreferencesOf({ notifications }: Player, setting: string) {
  const { matrix } = notifications.preferences
  // Returns the channel objects of the matrix themselves, because `changeSetting` writes to them.
  // A setting without categories gives an empty list.
  return (PUSH_CATEGORIES[setting] ?? []).flatMap(category => matrix[category] ?? [])
}

type Audience = 'public' | 'followers' | 'private'

/** Returns who may see what the player trades or posts. */
export function audienceOf(player: Player, setting: 'share_orders' | 'share_social'): Audience {
  const { setting_id = '', default_option } =
    SETTINGS.find(other => other.setting === setting) ?? {}
  // Without a stored choice, both settings fall back to 'followers'. The cast holds as long as
  // stored values come from `AUDIENCE`, which `changeSetting` checks.
  return (player.settings.get(setting_id) ?? default_option) as Audience
}

const MAX_UNIT_SIZE = 100_000

/** Changes a setting, or with `isReset` returns it to its default. */
export function changeSetting(
  player: Player,
  setting_id: string,
  option: string,
  isReset: boolean,
) {
  const setting = SETTINGS.find(other => other.setting_id === setting_id)
  if (!setting) throw new Refusal(404, 'There is no such setting.')
  // A reset ignores `option`, so it isn't checked then.
  if (!isReset && !isValidOption(setting, option)) {
    throw new Refusal(422, `${setting.setting_label} can’t be set to that.`)
  }
  const pushes = pushPreferencesOf(player, setting.setting)
  // Switches every category of the setting at once, overwriting differences between them. A reset
  // turns them on, since 'on' is the default of all three.
  for (const channels of pushes) channels.push = isReset || option === 'on'
  if (isReset) player.settings.delete(setting_id)
  else if (pushes.length === 0) player.settings.set(setting_id, option)
}

function isValidOption({ option_type, setting_options }: Definition, option: string): boolean {
  if (option_type === 'select') return setting_options.includes(option)
  // Text that isn't a number becomes NaN, which fails both comparisons. "0" and "-5" are refused,
  // "0.5" and "100000" are accepted.
  return Number(option) > 0 && Number(option) <= MAX_UNIT_SIZE
}

/**
 * `as const` keeps 'select' and 'active' as literal types, which `Definition` requires.
 */
function select(
  setting_id: string,
  setting: string,
  setting_options: string[],
  default_option: string,
) {
  return {
    setting_id,
    setting,
    setting_options,
    default_option,
    option_type: 'select',
    status: 'active',
  } as const
}
