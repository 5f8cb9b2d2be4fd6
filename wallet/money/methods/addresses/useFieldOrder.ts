import { useRef } from 'react'
import type { TextInput } from 'react-native'

/** The keyboard's own key leads from each field to the next, and from the last one on. */
export function useFieldOrder(onLast: () => void) {
  const fields = useRef<(TextInput | null)[]>([])
  return (place: number, isLast = false) =>
    ({
      ref: (field: TextInput | null) => {
        fields.current[place] = field
      },
      returnKeyType: isLast ? 'done' : 'next',
      submitBehavior: isLast ? 'blurAndSubmit' : 'submit',
      onSubmitEditing: isLast ? onLast : () => fields.current[place + 1]?.focus(),
    }) as const
}
