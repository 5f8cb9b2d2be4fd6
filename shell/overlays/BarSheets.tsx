import { useOpened } from '../bars/opened'
import { FeedbackSheet } from './FeedbackSheet'
import { YouSheet } from './YouSheet'

export function BarSheets() {
  const { you, feedback } = useOpened()
  return (
    <>
      {you !== undefined && (
        <YouSheet visible={you} onClose={() => useOpened.setState({ you: false })} />
      )}
      {feedback !== undefined && (
        <FeedbackSheet visible={feedback} onClose={() => useOpened.setState({ feedback: false })} />
      )}
    </>
  )
}
