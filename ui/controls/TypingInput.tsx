import { caretOf, placeCaret } from '@quorvex/platform/caret'
import {
  type Ref,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { TextInput, type TextInputProps } from 'react-native'

export type TypingInputProps = Omit<TextInputProps, 'onChangeText'> & {
  ref?: Ref<TextInput>
  /** Hears where the caret stands, too: what is too much is left out there. */
  onChangeText?: (text: string, caret?: number) => void
}

type Typed = { before: string; text: string; caret: number; isForward: boolean }

/**
 * What is typed may show in another form, as phone numbers do in groups. Browsers then move the caret to the end,
 * and phones beside its place. Here it stays behind the same character: whoever mends one goes on there.
 */
export function TypingInput({ ref, onChange, onChangeText, ...input }: TypingInputProps) {
  const field = useRef<TextInput>(null)
  useImperativeHandle(ref, () => field.current as TextInput)
  const [typed, setTyped] = useState<Typed>()
  const keepCaret = useEffectEvent((change: Typed) => {
    const { value = change.text } = input
    if (field.current && value !== change.text) {
      placeCaret(field.current, value, caretIn(value, change))
    }
  })
  useLayoutEffect(() => {
    if (typed) keepCaret(typed)
  }, [typed])

  const caret = useRef<number>(undefined)
  return (
    <TextInput
      {...input}
      ref={field}
      onChange={event => {
        const { text } = event.nativeEvent
        const place = caretOf(event)
        // At the end it stays there by itself.
        const { value: before = text } = input
        setTyped(place.caret < text.length ? { before, text, ...place } : undefined)
        caret.current = place.caret
        onChange?.(event)
      }}
      onChangeText={text => {
        onChangeText?.(text, caret.current)
        caret.current = undefined
      }}
    />
  )
}

/** What forms set between the characters by themselves. */
const isSet = (character: string) => /[ ()/-]/.test(character)

/** The place behind as many characters as before, counted from the end: none of those has changed. */
function caretIn(shown: string, { before, text, caret, isForward }: Typed): number {
  // In capitals, say.
  if (shown.toLowerCase() === text.toLowerCase()) return caret
  // Nothing else is left: another text has begun, as a new code does in place of a wrong one.
  if (shown === text.slice(caret - text.length + before.length, caret)) return shown.length
  const behind = [...text.slice(caret)].filter(character => !isSet(character)).length
  const places = [...shown].flatMap((character, place) => (isSet(character) ? [] : [place]))
  const next = places.length - behind
  // A hyphen that was deleted is there again: the next press deletes what lies beyond it.
  return isForward ? (places[next] ?? shown.length) : (places[next - 1] ?? -1) + 1
}
