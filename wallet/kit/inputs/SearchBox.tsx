/*
 * Draws a search field with an optional button beside it, keeps the typed text itself unless the
 * caller supplies it, and hands the same text to onSearch from the keyboard or the button.
 */
import { useState } from 'react'
import { Button } from '../Button'
import { View } from '../View'
import { type KitTextInputProps, TextInput } from './TextInput'

type SearchBoxProps = KitTextInputProps & {
  /** Without it, the component keeps the text in its own state. */
  value?: string
  onTextChange?: (text: string) => void
  onSearch?: (text: string) => void
  showButton?: boolean
  buttonLabel?: string
}

export function SearchBox({
  value,
  onTextChange,
  onSearch,
  showButton = true,
  buttonLabel = 'Search',
  placeholder = 'Search...',
  ...input
}: SearchBoxProps) {
  const [typed, setTyped] = useState('')
  // Only null or undefined falls back to the component's own text, so a caller can clear the field
  // by passing an empty string.
  const text = value ?? typed
  return (
    <View gap={8} style={{ flexDirection: 'row', alignItems: 'flex-end' }}>
      <View style={{ flex: 1 }}>
        <TextInput
          role="searchbox"
          aria-label={placeholder}
          returnKeyType="search"
          placeholder={placeholder}
          fullWidth
          {...input}
          value={text}
          onChangeText={next => {
            // Runs even when value is given, but is then not shown.
            setTyped(next)
            onTextChange?.(next)
          }}
          onSubmitEditing={() => onSearch?.(text)}
        />
      </View>
      {showButton && (
        <Button disabled={text.trim() === ''} onPress={() => onSearch?.(text)}>
          {buttonLabel}
        </Button>
      )}
    </View>
  )
}
