import { caretOf, placeCaret } from '@quorvex/platform/caret'
import { type RefObject, useEffectEvent, useLayoutEffect, useState } from 'react'
import type { TextInput, TextInputChangeEvent } from 'react-native'

type Typed = { text: string; caret: number; deletes?: 'back' | 'forward' }

/**
 * What is typed may show in another form, as phone numbers do in groups. Browsers then move the caret to the end,
 * and phones beside its place. It belongs behind the same character: whoever mends one goes on there.
 */
export function useCaretKept(input: RefObject<TextInput | null>, shown = '') {
  const [typed, setTyped] = useState<Typed>()
  const keep = useEffectEvent((change: Typed) => {
    if (!input.current || change.text === shown) return
    placeCaret(input.current, shown, caretIn(shown, change))
  })
  useLayoutEffect(() => {
    if (typed) keep(typed)
  }, [typed])
  return (event: TextInputChangeEvent) => {
    const { text } = event.nativeEvent
    const { caret, isForward } = caretOf(event)
    const deletes = text.length < shown.length ? (isForward ? 'forward' : 'back') : undefined
    // At the end it stays there by itself.
    setTyped(caret < text.length ? { text, caret, deletes } : undefined)
  }
}

/** What forms set between the characters by themselves. */
const isSet = (character = '') => /[ ()/-]/.test(character)

const isSame = (one = '', other = '') => one.toLowerCase() === other.toLowerCase()

function caretIn(shown: string, { text, caret, deletes }: Typed): number {
  const beyondSet = (place: number): number => (isSet(shown[place]) ? beyondSet(place + 1) : place)
  const beforeSet = (place: number): number =>
    isSet(shown[place - 1]) ? beforeSet(place - 1) : place

  let place = 0
  for (const character of text.slice(0, caret)) {
    const next = isSame(shown[place], character) ? place : beyondSet(place)
    // Otherwise it was left out.
    if (isSame(shown[next], character)) place = next + 1
  }
  // A hyphen that was deleted is there again: the next press deletes what lies beyond it.
  if (deletes === 'forward') return beyondSet(place)
  return deletes === 'back' ? beforeSet(place) : place
}
