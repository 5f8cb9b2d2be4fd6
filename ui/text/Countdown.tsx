import { wakeAt } from '@quorvex/platform/alarm'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useEffect, useEffectEvent, useState } from 'react'
import { type DateValue, formatRemaining, timeOf } from './formatDate'
import { Text, type TextProps } from './Text'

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
    return wakeAt(time => nextTick(deadline, time), tick)
  }, [deadline])
  return deadline - now
}

/** When less is left by a whole second, or by a minute: a day-long wait needs no redraw each second. */
function nextTick(deadline: number, now: number): number {
  const left = deadline - now
  const stepMs = left > HOUR_MS ? 60_000 : 1_000
  return left > 0 ? deadline - (Math.ceil(left / stepMs) - 1) * stepMs : Number.POSITIVE_INFINITY
}
