import { Card } from '@quorvex/ui'
import { RetryRow, type RetryRowProps } from './RetryRow'

/** Replaces a part of the page that could not be loaded. */
export function LoadingErrorCard(props: RetryRowProps) {
  return (
    <Card padding="md">
      <RetryRow {...props} />
    </Card>
  )
}
