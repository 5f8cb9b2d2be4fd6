import { serviceTime } from '@quorvex/platform/serviceTime'
import { useEffect, useEffectEvent, useState } from 'react'
import { type DateValue, formatRemaining, timeOf } from './formatDate'
import { Text, type TextProps } from './Text'
import { onEachTick } from './timeLeft'

const HOUR_MS = 3_600_000

type CountdownProps = TextProps & {
  to: DateValue
  expiredLabel?: string
  onExpire?: () => void
  /** Before the time left, while it runs. */
  prefix?: string
}

/** Until a moment that the service has named. */
export function Countdown({
  to,
  expiredLabel = 'Closed',
  onExpire,
  prefix,
  ...textProps
}: CountdownProps) {
  const deadline = timeOf(to)
  const remaining = useRemaining(deadline)
  const isExpired = remaining <= 0

  const expire = useEffectEvent(() => onExpire?.())
  useEffect(() => {
    if (isExpired) expire()
  }, [isExpired])

  const running = () => [prefix, formatRemaining(remaining)].filter(Boolean).join(' ')
  return (
    <Text {...textProps}>
      {Number.isNaN(remaining) ? '—' : isExpired ? expiredLabel : running()}
    </Text>
  )
}

/** Milliseconds left, not a number before the first tick. */
function useRemaining(deadline: number): number {
  const [now, setNow] = useState(Number.NaN)
  useEffect(() => {
    const tick = () => setNow(serviceTime().getTime())
    tick()
    // A day-long wait needs no redraw each second.
    return onEachTick(deadline - serviceTime().getTime() > HOUR_MS ? 60_000 : 1_000, tick)
  }, [deadline])
  return deadline - now
}
