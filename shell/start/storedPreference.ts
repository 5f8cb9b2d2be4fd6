import { storage } from '@quorvex/platform/storage'
import { useEffect, useState } from 'react'

/** A choice kept on the device: in force at once, written behind the player's back. */
export function useStoredPreference<Choice extends string>(
  key: string,
  choices: readonly Choice[],
  start: Choice,
): [Choice, (choice: Choice) => void] {
  const [choice, setChoice] = useState(start)

  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, at the start
  useEffect(() => {
    storage.get(key).then(
      stored => setChoice(before => choices.find(known => known === stored) ?? before),
      () => undefined,
    )
  }, [])

  const choose = (next: Choice) => {
    setChoice(next)
    // Not kept, the choice still holds until the app is closed.
    void storage.set(key, next).catch(() => undefined)
  }
  return [choice, choose]
}
