import { useRef } from 'react'
import type { TextInput } from 'react-native'

/** The keyboard's "next" key focuses the following field. On the last field, "done" calls `onLast`. */
export function useFieldOrder(onLast: () => void) {
  const fields = useRef<(TextInput | null)[]>([])
  return (index: number, isLast = false) =>
    ({
      ref: (field: TextInput | null) => {
        fields.current[index] = field
      },
      returnKeyType: isLast ? 'done' : 'next',
      submitBehavior: isLast ? 'blurAndSubmit' : 'submit',
      onSubmitEditing: isLast ? onLast : () => fields.current[index + 1]?.focus(),
    }) as const
}
