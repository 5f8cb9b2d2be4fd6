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

export type FormattedInputProps = Omit<TextInputProps, 'onChangeText'> & {
  ref?: Ref<TextInput>
  /** Also receives the caret's position, because a field with a maximum length drops excess characters there. */
  onChangeText?: (text: string, caret?: number) => void
}

type Edit = { before: string; text: string; caret: number; isForwardDelete: boolean }

/**
 * A text input for values that are formatted as the player types, such as phone numbers in groups. Browsers
 * would then move the caret to the end, and phones to a wrong position. This component keeps it after the
 * same character, so that the player can continue a correction there.
 */
export function FormattedInput({ ref, onChange, onChangeText, ...input }: FormattedInputProps) {
  const field = useRef<TextInput>(null)
  useImperativeHandle(ref, () => field.current as TextInput)
  const [edit, setEdit] = useState<Edit>()
  const keepCaret = useEffectEvent((change: Edit) => {
    const { value = change.text } = input
    if (field.current && value !== change.text) {
      placeCaret(field.current, value, caretAfterFormatting(value, change))
    }
  })
  useLayoutEffect(() => {
    if (edit) keepCaret(edit)
  }, [edit])

  const caret = useRef<number>(undefined)
  return (
    <TextInput
      {...input}
      ref={field}
      onChange={event => {
        const { text } = event.nativeEvent
        const position = caretOf(event)
        // A caret at the end of the text stays there by itself.
        const { value: before = text } = input
        setEdit(position.caret < text.length ? { before, text, ...position } : undefined)
        caret.current = position.caret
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
const isSeparator = (character: string) => /[ ()/-]/.test(character)

/**
 * Returns the caret's position in the formatted text. Counts the characters from the end, because those after
 * the caret haven't changed.
 */
function caretAfterFormatting(
  formatted: string,
  { before, text, caret, isForwardDelete }: Edit,
): number {
  // Formatting has only changed upper and lower case, so the caret stays where it is.
  if (formatted.toLowerCase() === text.toLowerCase()) return caret
  // The field now contains only what was just typed, for example because a new code replaces a wrong one.
  if (formatted === text.slice(caret - text.length + before.length, caret)) return formatted.length
  const charactersAfterCaret = [...text.slice(caret)].filter(
    character => !isSeparator(character),
  ).length
  const positions = [...formatted].flatMap((character, index) =>
    isSeparator(character) ? [] : [index],
  )
  const next = positions.length - charactersAfterCaret
  // If the player deleted a separator, it has been inserted again. Put the caret on its other side, so that
  // the next press deletes a character.
  return isForwardDelete ? (positions[next] ?? formatted.length) : (positions[next - 1] ?? -1) + 1
}
