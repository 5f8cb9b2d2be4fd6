import { Countdown, KeyValueRow } from '@quorvex/ui'

/** How long an order waits. */
export function ExpiryRow({ end }: { end: string | undefined }) {
  return (
    <KeyValueRow
      label="Expires in"
      value={<Countdown variant="num" to={end} expiredLabel="Expired" />}
    />
  )
}
