import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'
import type { Id } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export type SettingDefinition = {
  setting_id: Id
  /** The setting's name, such as "unit_size". */
  setting: string
  setting_label?: string
  setting_description?: string
  /** "select" offers `setting_options`; all other types take free input. */
  option_type?: string
  setting_options?: string[]
  default_option?: string
  /** "active" while the setting is offered. */
  status?: string
}

export type PlayerSetting = {
  setting_id: Id
  selected_option?: string
  /** "inactive" if the choice no longer applies. */
  status?: string
}

export type SettingsResponse = { settings?: SettingDefinition[]; player_settings?: PlayerSetting[] }

export function getMySettings() {
  return auth
    .getAs<SettingsResponse>('/v1/settings/player/me')
    .catch(serverMessage('Unable to get settings'))
}

export function saveMySetting(setting_id: Id, selected_option: string) {
  const player_setting = { setting_id, selected_option, status: 'active' }
  return auth
    .post('/v1/settings/player/update', { player_setting })
    .catch(serverMessage('Unable to save that setting'))
}
