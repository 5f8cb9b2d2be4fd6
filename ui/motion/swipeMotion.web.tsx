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
  // No property of a view leads to it.
  useEffect(() => {
    const element = swipe.track.current as unknown as HTMLElement | null
    element?.setAttribute('aria-description', accessibilityHint)
  }, [swipe.track, accessibilityHint])
  return <View {...track} {...swipe.pointer} ref={swipe.track} style={[style, styles.track]} />
}

/** The browser moves the parts by itself, with the values that the swipe gives to the track. */
export function useSwipeMotion({ isBusy }: Swipe, isWaiting: boolean) {
  const { reduced } = useMotion()
  return {
    thumb: [styles.thumb, isWaiting && !reduced && BREATH],
    fill: styles.fill,
    // The thumb has passed the label by then, and the player waits for its news.
    label: !isBusy && styles.label,
  }
}

/** Calm as soon as the thumb is pulled. */
const BREATH_SCALE = 'calc(1 + 0.06 * max(0, 1 - var(--share, 0) / 0.15))'

const BREATH = movement(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: BREATH_SCALE }] } },
  { ms: 700, curve: 'ease-in-out', repeats: 'backAndForth' },
)

const settling = { transitionProperty: 'translate, opacity', transitionDuration: 'var(--settling)' }

const styles = StyleSheet.create({
  // Up or down, the finger scrolls past.
  track: { touchAction: 'pan-y', userSelect: 'none' },
  thumb: { ...settling, translate: 'var(--drawn, 0)' },
  fill: { ...settling, translate: `calc(var(--drawn, 0px) + ${FILL_START}px)` },
  label: { ...settling, opacity: 'calc(1 - var(--share, 0) / 0.55)' },
} as object as Record<'track' | 'thumb' | 'fill' | 'label', ViewStyle>)
