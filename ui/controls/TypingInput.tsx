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
  /** Also receives the caret's position, because a field with a maximum length drops excess characters there. */
  onChangeText?: (text: string, caret?: number) => void
}

type Typed = { before: string; text: string; caret: number; isForward: boolean }

/**
 * A text input for values that are formatted as the player types, such as phone numbers in groups. Browsers
 * would then move the caret to the end, and phones to a wrong position. This component keeps it after the
 * same character, so that the player can continue a correction there.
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
        // A caret at the end of the text stays there by itself.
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

/** Whether this is a separator that a form may have inserted. */
const isSet = (character: string) => /[ ()/-]/.test(character)

/**
 * Returns the caret's position in the formatted text. Counts the characters from the end, because those after
 * the caret haven't changed.
 */
function caretIn(shown: string, { before, text, caret, isForward }: Typed): number {
  // Only upper and lower case have changed.
  if (shown.toLowerCase() === text.toLowerCase()) return caret
  // Only the newly typed text is left, for example because a new code replaces a wrong one.
  if (shown === text.slice(caret - text.length + before.length, caret)) return shown.length
  const behind = [...text.slice(caret)].filter(character => !isSet(character)).length
  const places = [...shown].flatMap((character, place) => (isSet(character) ? [] : [place]))
  const next = places.length - behind
  // If the player deleted a separator, it has been inserted again. Put the caret on its other side, so that
  // the next press deletes a character.
  return isForward ? (places[next] ?? shown.length) : (places[next - 1] ?? -1) + 1
}
