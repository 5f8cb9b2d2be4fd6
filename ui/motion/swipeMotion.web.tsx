import { useEffect } from 'react'
import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native'
import { createAnimation } from './animation'
import { useMotion } from './motion'
import { FILL_OFFSET } from './swipeSize'
import type { useSwipe } from './useSwipe.web'

type Swipe = ReturnType<typeof useSwipe>

export const SwipeView = View

export function SwipeTrack({
  swipe,
  style,
  accessibilityHint = '',
  ...track
}: ViewProps & { swipe: Swipe }) {
  // Set directly, because `View` has no prop for `aria-description`.
  useEffect(() => {
    const element = swipe.track.current as unknown as HTMLElement | null
    element?.setAttribute('aria-description', accessibilityHint)
  }, [swipe.track, accessibilityHint])
  return <View {...track} {...swipe.pointer} ref={swipe.track} style={[style, styles.track]} />
}

/** CSS moves the parts of the control. It uses the variables that `useSwipe` sets on the track. */
export function useSwipeMotion({ isBusy }: Swipe, isWaiting: boolean) {
  const { reduced } = useMotion()
  return {
    thumb: [styles.thumb, isWaiting && !reduced && PULSE],
    fill: styles.fill,
    // The label fades out as the thumb passes it. While the operation runs, it is visible again and shows the
    // progress.
    label: !isBusy && styles.label,
  }
}

/** The thumb pulses while it rests, and stops when it is dragged. */
const PULSE_SCALE = 'calc(1 + 0.06 * max(0, 1 - var(--share, 0) / 0.15))'

const PULSE = createAnimation(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: PULSE_SCALE }] } },
  { ms: 700, curve: 'ease-in-out', repeats: 'backAndForth' },
)

const transition = {
  transitionProperty: 'translate, opacity',
  transitionDuration: 'var(--settling)',
}

const styles = StyleSheet.create({
  // When the finger moves up or down, it scrolls the page.
  track: { touchAction: 'pan-y', userSelect: 'none' },
  thumb: { ...transition, translate: 'var(--drawn, 0)' },
  fill: { ...transition, translate: `calc(var(--drawn, 0px) + ${FILL_OFFSET}px)` },
  label: { ...transition, opacity: 'calc(1 - var(--share, 0) / 0.55)' },
} as object as Record<'track' | 'thumb' | 'fill' | 'label', ViewStyle>)
