import { Countdown, KeyValueRow } from '@quorvex/ui'

/** Shows the time until an order expires. */
export function ExpiryRow({ end }: { end: string | undefined }) {
  return (
    <KeyValueRow
      label="Expires in"
      value={<Countdown variant="num" to={end} expiredLabel="Expired" />}
    />
  )
}
