import { storage } from '@quorvex/platform/storage'
import { useEffect, useState } from 'react'

/** A choice that the device keeps, and what holds until it has been made. */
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

export async function storedPreference<Choice extends string>({
  key,
  choices,
  start,
}: Preference<Choice>): Promise<Choice> {
  const stored = await storage.get(key).catch(() => null)
  return choices.find(known => known === stored) ?? start
}

/** In force at once, written behind the player's back. */
export function useStoredPreference<Choice extends string>(
  preference: Preference<Choice>,
): [Choice, (choice: Choice) => void] {
  const [choice, setChoice] = useState<Choice>()

  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, at the start
  useEffect(() => {
    void storedPreference(preference).then(stored => setChoice(chosen => chosen ?? stored))
  }, [])

  const choose = (next: Choice) => {
    setChoice(next)
    // Not kept, the choice still holds until the app is closed.
    void storage.set(preference.key, next).catch(() => undefined)
  }
  return [choice ?? preference.start, choose]
}
