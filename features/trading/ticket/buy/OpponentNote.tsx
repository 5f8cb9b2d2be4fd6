/*
 * Tells the player that only the named opponent can take the order. The whole note is one button:
 * a tap gives feedback, then calls onChange so that the caller can offer another choice.
 */
import { Text, tapFeedback } from '@quorvex/ui'
import { Pressable } from 'react-native'

type OpponentNoteProps = { name: string; onChange: () => void }

export function OpponentNote({ name, onChange }: OpponentNoteProps) {
  return (
    <Pressable
      role="button"
      aria-label={`Challenging ${name}. Choose someone else`}
      onPress={() => {
        tapFeedback()
        onChange()
      }}
    >
      <Text variant="caption" color="textSecondary" align="center">
        {`Only ${name} can take this — it never goes on the book. `}
        <Text variant="caption" color="link">
          Change
        </Text>
      </Text>
    </Pressable>
  )
}
