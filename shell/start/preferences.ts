/*
 * Defines the settings kept on the device, and reads them either once through a promise or inside
 * a component through a hook. Both ways pass the stored text through the same check, so callers
 * only get a known choice.
 */
import { readStoredText, storeText, useStoredText } from '@quorvex/platform/storedText'

/** A setting that is stored on the device. */
type Preference<Choice extends string> = {
  key: string
  choices: readonly Choice[]
  initial: Choice
}

export const EXPERIENCE: Preference<'trading' | 'simple'> = {
  key: 'experience_mode',
  choices: ['trading', 'simple'],
  initial: 'trading',
}

export const APPEARANCE: Preference<'light' | 'dark' | 'system'> = {
  key: 'appearance_preference',
  choices: ['light', 'dark', 'system'],
  initial: 'system',
}

function parseChoice<Choice extends string>(
  { choices, initial }: Preference<Choice>,
  text?: string | null,
) {
  // With EXPERIENCE, the text `simple` is returned as it is, while `expert`, null or undefined
  // gives `trading`.
  return choices.find(known => known === text) ?? initial
}

export async function storedPreference<Choice extends string>(preference: Preference<Choice>) {
  return parseChoice(preference, await readStoredText(preference.key))
}

export function useStoredPreference<Choice extends string>(preference: Preference<Choice>) {
  const choice = parseChoice(preference, useStoredText(preference.key))
  return [choice, (next: Choice) => storeText(preference.key, next)] as const
}
