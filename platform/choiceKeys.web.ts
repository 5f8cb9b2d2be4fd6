import type { KeyboardEvent } from 'react'

const CHOICES = '[role=radio], [role=tab]'

/** How far from the choice that has focus the one lies that a key chooses. */
const STEPS: Record<string, number> = {
  ' ': 0,
  ArrowRight: 1,
  ArrowDown: 1,
  ArrowLeft: -1,
  ArrowUp: -1,
}

/** A pressable by itself answers only Enter here: Space would scroll the page. */
export const choiceKeys = {
  onKeyDown(event: KeyboardEvent<HTMLElement>) {
    // Alt and an arrow go back a page.
    const step = event.altKey || event.ctrlKey || event.metaKey ? undefined : STEPS[event.key]
    const choices = [...event.currentTarget.querySelectorAll<HTMLElement>(CHOICES)]
    const focused = choices.findIndex(choice => choice.matches(':focus'))
    if (step === undefined || focused < 0) return
    event.preventDefault()
    const next = choices.at((focused + step) % choices.length)
    next?.focus()
    next?.click()
  },
}
