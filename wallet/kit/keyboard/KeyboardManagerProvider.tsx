/*
 * Holds the state that text fields and the custom keyboard share: which keyboard is open, for
 * which input, its text and its listener. A field shows a keyboard, registers its listener and
 * then sets its text, in that order. Key presses edit the text, and each edit is passed to the
 * listener. Hiding the keyboard resets everything.
 */
import { createContext, type ReactNode, useContext, useRef, useState } from 'react'
import type { InputRef } from './position'

/** Custom keyboards, which the app renders itself. */
export type CustomKeyboardKind = 'odds' | 'numeric-signed'

type InputState = {
  activeKeyboard?: CustomKeyboardKind
  currentValue: string
  activeInputRef?: InputRef
  onChangeText?: (text: string) => void
}

type KeyboardManagerValue = InputState & {
  showCustomKeyboard: (kind: CustomKeyboardKind, input: InputRef) => void
  hideCustomKeyboard: () => void
  /** Replaces the previous listener. */
  registerOnChangeText: (listener: (text: string) => void) => void
  setCurrentValue: (next: string | ((current: string) => string)) => void
  insertText: (text: string) => void
  deleteLastChar: () => void
}

export const KeyboardManagerContext = createContext<KeyboardManagerValue | null>(null)

const NO_INPUT: InputState = { currentValue: '' }

/** Lets text fields use a custom keyboard instead of the system's. */
export function KeyboardManagerProvider({ children }: { children: ReactNode }) {
  const [inputState, setInputState] = useState(NO_INPUT)
  // A ref, because a second key may be pressed before React has rendered the first.
  const latest = useRef(NO_INPUT)
  const change = (fields: Partial<InputState>) => {
    // The ref must be updated first, so that a second change before the next render builds on this
    // one instead of overwriting it.
    latest.current = { ...latest.current, ...fields }
    setInputState(latest.current)
  }
  const setCurrentValue: KeyboardManagerValue['setCurrentValue'] = next => {
    const currentValue = typeof next === 'string' ? next : next(latest.current.currentValue)
    change({ currentValue })
    // An updater has already been resolved to plain text here, so the listener gets the full new
    // text, not just the inserted part.
    latest.current.onChangeText?.(currentValue)
  }

  return (
    <KeyboardManagerContext
      value={{
        ...inputState,
        showCustomKeyboard: (activeKeyboard, activeInputRef) =>
          change({ activeKeyboard, activeInputRef }),
        hideCustomKeyboard: () => {
          // Dropping the listener too means that later edits no longer reach the field.
          latest.current = NO_INPUT
          setInputState(NO_INPUT)
        },
        registerOnChangeText: onChangeText => change({ onChangeText }),
        setCurrentValue,
        insertText: text => setCurrentValue(current => current + text),
        // Edits happen at the end of the text, whatever the caret's position. Empty text stays
        // empty.
        deleteLastChar: () => setCurrentValue(current => current.slice(0, -1)),
      }}
    >
      {children}
    </KeyboardManagerContext>
  )
}

export function useKeyboardManager(): KeyboardManagerValue {
  const manager = useContext(KeyboardManagerContext)
  if (!manager) {
    throw new Error('useKeyboardManager must be used within KeyboardManagerProvider')
  }
  return manager
}
