import { Text } from '@quorvex/ui'
import { Failure } from '../../Failure'

type NotesProps = { notes: string[]; failures: (Error | null)[] }

/** Shows why picks aren't graded yet, and the latest errors. */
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
