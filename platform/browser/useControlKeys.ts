import { useEffect } from 'react'

const GROUPS = '[role=radiogroup], [role=tablist]'
const CHOICES = '[role=radio], [role=tab]'
/** In these groups, choosing an option submits it at once. So the arrows only move the focus. */
const ACTIONS = '[data-actions]'
const SWITCHES = '[role=checkbox], [role=switch]'

/** How many options each key moves the selection. Space selects the focused option. */
const STEPS: Record<string, number> = {
  ' ': 0,
  ArrowRight: 1,
  ArrowDown: 1,
  ArrowLeft: -1,
  ArrowUp: -1,
}

/**
 * Makes controls react to the same keys as a browser's native ones: Space toggles checkboxes and switches,
 * and the arrows select tabs and radio buttons. React Native's pressable elements only react to Enter, and
 * Space would scroll the page. Use this only once, in the app's root: all uses share one listener, so the
 * first component to unmount would remove it for the others.
 */
export function useControlKeys() {
  useEffect(() => {
    // In the capture phase, because a sheet stops the event before it bubbles up to the document.
    document.addEventListener('keydown', handleKeyDown, true)
    return () => document.removeEventListener('keydown', handleKeyDown, true)
  }, [])
}

function handleKeyDown(event: KeyboardEvent) {
  const { target, key, repeat, defaultPrevented } = event
  // For example, Alt and the left arrow go back to the previous page.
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
