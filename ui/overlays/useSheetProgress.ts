import { useEffect, useEffectEvent } from 'react'
import {
  ReduceMotion,
  type SharedValue,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import { useMotion } from '../motion/motion'
import { easingExit, easingStandard } from '../theme/easings'
import { duration, easing } from '../theme/tokens'

/** Other code leaves a sheet by a little more than this time: the window is gone then. */
const CLOSING_MS = duration.fast + 40

export type SheetProgressOptions = {
  visible: boolean
  isDialog: boolean
  startsOpen: boolean
  /** The sheet has left; its window can go. */
  onGone: () => void
}

/** Runs between 0, out of sight, and 1, in place. */
export function useSheetProgress(options: SheetProgressOptions): SharedValue<number> {
  const { visible, isDialog, startsOpen } = options
  const { reduced, ms } = useMotion()
  const progress = useSharedValue(startsOpen ? 1 : 0)
  const reportGone = useEffectEvent(options.onGone)

  useEffect(() => {
    if (reduced) progress.set(visible ? 1 : 0)
    else progress.set(visible ? arrival(isDialog) : departure())
  }, [visible, isDialog, reduced, progress])

  useEffect(() => {
    if (visible) return
    const closing = setTimeout(reportGone, ms(CLOSING_MS))
    return () => clearTimeout(closing)
  }, [visible, ms])

  return progress
}

function arrival(isDialog: boolean): number {
  if (isDialog) {
    return withTiming(1, {
      duration: duration.base,
      easing: easingStandard,
      reduceMotion: ReduceMotion.Never,
    })
  }
  // Swinging past its place, the sheet would come loose from the window's edge.
  return withSpring(1, {
    ...easing.spring,
    overshootClamping: true,
    reduceMotion: ReduceMotion.Never,
  })
}

function departure(): number {
  return withTiming(0, {
    duration: duration.fast,
    easing: easingExit,
    reduceMotion: ReduceMotion.Never,
  })
}
