import { scheduleCalls } from '@quorvex/platform/scheduleCalls'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useEffect, useEffectEvent, useState } from 'react'
import { type DateValue, formatRemaining, timeOf } from './formatDate'
import { Text, type TextProps } from './Text'

const HOUR_MS = 3_600_000

type CountdownProps = TextProps & {
  to: DateValue
  expiredLabel?: string
  onExpire?: () => void
  /** Shown before the remaining time, until that has run out. */
  prefix?: string
}

/** Counts down to a time that comes from the service, so it uses the service's clock. */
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

  const remainingText = () => [prefix, formatRemaining(remaining)].filter(Boolean).join(' ')
  return (
    <Text {...textProps}>
      {Number.isNaN(remaining) ? '—' : isExpired ? expiredLabel : remainingText()}
    </Text>
  )
}

/** Returns the remaining milliseconds, or NaN before the first tick. */
function useRemaining(deadline: number): number {
  const [now, setNow] = useState(Number.NaN)
  useEffect(() => {
    const tick = () => setNow(serviceTime().getTime())
    tick()
    return scheduleCalls(time => nextTick(deadline, time), tick)
  }, [deadline])
  return deadline - now
}

/** Returns when the countdown must re-render next: each minute, and each second in the last hour. */
function nextTick(deadline: number, now: number): number {
  const left = deadline - now
  const stepMs = left > HOUR_MS ? 60_000 : 1_000
  return left > 0 ? deadline - (Math.ceil(left / stepMs) - 1) * stepMs : Number.POSITIVE_INFINITY
}
