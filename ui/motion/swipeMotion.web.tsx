import { useEffect } from 'react'
import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native'
import { useMotion } from './motion'
import { movement } from './moving'
import { FILL_START } from './swipeSize'
import type { useSwipe } from './useSwipe.web'

type Swipe = ReturnType<typeof useSwipe>

export const SwipeView = View

export function SwipeArea({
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
    thumb: [styles.thumb, isWaiting && !reduced && BREATH],
    fill: styles.fill,
    // The label fades out as the thumb passes it. While the operation runs, it is visible again and shows the
    // progress.
    label: !isBusy && styles.label,
  }
}

/** The thumb pulses while it rests, and stops when it is dragged. */
const BREATH_SCALE = 'calc(1 + 0.06 * max(0, 1 - var(--share, 0) / 0.15))'

const BREATH = movement(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: BREATH_SCALE }] } },
  { ms: 700, curve: 'ease-in-out', repeats: 'backAndForth' },
)

const settling = { transitionProperty: 'translate, opacity', transitionDuration: 'var(--settling)' }

const styles = StyleSheet.create({
  // When the finger moves up or down, it scrolls the page.
  track: { touchAction: 'pan-y', userSelect: 'none' },
  thumb: { ...settling, translate: 'var(--drawn, 0)' },
  fill: { ...settling, translate: `calc(var(--drawn, 0px) + ${FILL_START}px)` },
  label: { ...settling, opacity: 'calc(1 - var(--share, 0) / 0.55)' },
} as object as Record<'track' | 'thumb' | 'fill' | 'label', ViewStyle>)
