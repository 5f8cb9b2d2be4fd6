import { serviceTime } from '@quorvex/platform/serviceTime'
import { Countdown, KeyValueRow, Text } from '@quorvex/ui'
import { isFarAhead } from './expiry'

/** How long an order waits. Nobody counts down a year that the market will not last. */
export function ExpiryRow({ end }: { end: string | undefined }) {
  if (end && isFarAhead(new Date(end), serviceTime())) {
    return <KeyValueRow label="Expires" value={<Text>When the market closes</Text>} />
  }
  return (
    <KeyValueRow
      label="Expires in"
      value={<Countdown variant="num" to={end} expiredLabel="Expired" />}
    />
  )
}
