import { Card } from '@quorvex/ui'
import { RetryRow, type RetryRowProps } from './RetryRow'

/** Stands where a part of the page could not be loaded. */
export function ReadFailed(props: RetryRowProps) {
  return (
    <Card padding="md">
      <RetryRow {...props} />
    </Card>
  )
}
