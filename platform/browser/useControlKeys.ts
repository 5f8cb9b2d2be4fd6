import { useEffect } from 'react'

const GROUPS = '[role=radiogroup], [role=tablist]'
const CHOICES = '[role=radio], [role=tab]'
/** There a choice is acted upon at once: the arrows only lead to it. */
const ACTIONS = '[data-actions]'
const SWITCHES = '[role=checkbox], [role=switch]'

/** How far from the choice that has focus the one lies that a key chooses. */
const STEPS: Record<string, number> = {
  ' ': 0,
  ArrowRight: 1,
  ArrowDown: 1,
  ArrowLeft: -1,
  ArrowUp: -1,
}

/**
 * The keys that every browser's own controls answer: Space ticks a box and moves a switch, the arrows
 * choose among tabs and radio buttons. A pressable by itself knows only Enter, and Space scrolls the page.
 * For the app's root alone: the page that shows before the app is here would take the keys along when it goes.
 */
export function useControlKeys() {
  useEffect(() => {
    // On its way down: a sheet lets no key out, since its page would take it, too.
    document.addEventListener('keydown', press, true)
    return () => document.removeEventListener('keydown', press, true)
  }, [])
}

function press(event: KeyboardEvent) {
  const { target, key, repeat, defaultPrevented } = event
  // Alt and an arrow go back a page.
  const isCommand = event.altKey || event.ctrlKey || event.metaKey
  if (!(target instanceof HTMLElement) || isCommand || defaultPrevented) return
  const control = controlFor(target, key)
  if (!control) return
  event.preventDefault()
  if (repeat && key === ' ') return
  control.focus()
  if (key === ' ' || !control.closest(ACTIONS)) control.click()
}

function controlFor(focused: HTMLElement, key: string): HTMLElement | undefined {
  if (focused.matches(SWITCHES)) return key === ' ' ? focused : undefined
  const step = STEPS[key]
  if (step === undefined || !focused.matches(CHOICES)) return undefined
  const group = focused.closest(GROUPS)
  if (!group) return step === 0 ? focused : undefined
  const choices = [...group.querySelectorAll<HTMLElement>(CHOICES)]
  return choices.at((choices.indexOf(focused) + step) % choices.length)
}
