import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { Text } from '@quorvex/ui'

type NotesProps = { notes: string[]; failures: (Error | null)[] }

/** Why picks are not graded yet, and what went wrong last. */
export function Notes({ notes, failures }: NotesProps) {
  return (
    <>
      {notes.map(note => (
        <Text key={note} variant="caption" color="textSecondary">
          {note}
        </Text>
      ))}
      {failures.map(
        (failure, index) =>
          failure && (
            <Announced key={index} urgent>
              <Text color="negative">{errorMessage(failure)}</Text>
            </Announced>
          ),
      )}
    </>
  )
}
