/*
 * Mounts the account sheet and the feedback form from the flags in `useOpenSheets`. While a flag
 * is undefined its sheet isn't mounted; closing sets the flag to false, which keeps the sheet
 * mounted but not visible.
 */
import { useOpenSheets } from '../bars/openSheets'
import { FeedbackSheet } from './FeedbackSheet'
import { YouSheet } from './YouSheet'

export function BarSheets() {
  const { you, feedback } = useOpenSheets()
  return (
    <>
      {you !== undefined && (
        <YouSheet visible={you} onClose={() => useOpenSheets.setState({ you: false })} />
      )}
      {feedback !== undefined && (
        <FeedbackSheet
          visible={feedback}
          onClose={() => useOpenSheets.setState({ feedback: false })}
        />
      )}
    </>
  )
}
