import { recall, remember, useRemembered } from '@quorvex/platform/remembered'

/** A setting that is stored on the device. `start` is its default. */
type Preference<Choice extends string> = {
  key: string
  choices: readonly Choice[]
  start: Choice
}

export const EXPERIENCE: Preference<'trading' | 'simple'> = {
  key: 'experience_mode',
  choices: ['trading', 'simple'],
  start: 'trading',
}

export const APPEARANCE: Preference<'light' | 'dark' | 'system'> = {
  key: 'appearance_preference',
  choices: ['light', 'dark', 'system'],
  start: 'system',
}

function chosen<Choice extends string>(
  { choices, start }: Preference<Choice>,
  text?: string | null,
) {
  return choices.find(known => known === text) ?? start
}

export async function storedPreference<Choice extends string>(preference: Preference<Choice>) {
  return chosen(preference, await recall(preference.key))
}

export function useStoredPreference<Choice extends string>(preference: Preference<Choice>) {
  const choice = chosen(preference, useRemembered(preference.key))
  return [choice, (next: Choice) => remember(preference.key, next)] as const
}
