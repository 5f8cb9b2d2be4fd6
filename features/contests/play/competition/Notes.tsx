import { Text } from '@quorvex/ui'
import { Failure } from '../../Failure'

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
      {failures.map((failure, index) => (
        <Failure key={index} error={failure} />
      ))}
    </>
  )
}
