/*
 * Turns theme keys such as `md` into React Native styles. `useBoxProps` does the whole conversion
 * and hands on props that it doesn't know unchanged. `Box` passes its props straight to it, while
 * the two stacks first add a direction and a default gap. `Card` builds its surface with it too,
 * so a change there also reaches cards.
 */
import type { Ref } from 'react'
import { View, type ViewProps, type ViewStyle } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'
import { type RadiusKey, radius, type SpacingKey, spacing } from '../theme/tokens'

export type BoxProps = ViewProps & {
  ref?: Ref<View>
  padding?: SpacingKey
  paddingX?: SpacingKey
  paddingY?: SpacingKey
  gap?: SpacingKey
  radius?: RadiusKey
  background?: ColorRole
  bordered?: boolean
  flex?: number
  align?: ViewStyle['alignItems']
  justify?: ViewStyle['justifyContent']
}

/** A view laid out with the theme's spacing, radii and colours instead of raw numbers. */
export function Box(props: BoxProps) {
  return <View {...useBoxProps(props)} />
}

/**
 * The direction goes before the caller's `style`, so `style` can still override it.
 */
export function VStack({ gap = 'md', style, ...boxProps }: BoxProps) {
  const direction = { flexDirection: 'column' } as const
  return <View {...useBoxProps({ gap, ...boxProps, style: [direction, style] })} />
}

export function HStack({ gap = 'md', align = 'center', style, ...boxProps }: BoxProps) {
  const direction = { flexDirection: 'row' } as const
  return <View {...useBoxProps({ gap, align, ...boxProps, style: [direction, style] })} />
}

/** Converts the props of a `Box` to those of a `View`, for other components that should look like a box. */
export function useBoxProps({
  padding,
  paddingX,
  paddingY,
  gap,
  radius: corners,
  background,
  bordered = false,
  flex,
  align,
  justify,
  style,
  ...viewProps
}: BoxProps): ViewProps {
  const { colors } = useTheme().theme
  // Later entries win, so `style` beats the props above it. Props that aren't set leave falsy
  // entries, which React Native skips. `flex` is compared with `undefined` because 0 is a valid
  // value that a plain truth check would drop.
  return {
    ...viewProps,
    style: [
      padding && { padding: spacing[padding] },
      paddingX && { paddingHorizontal: spacing[paddingX] },
      paddingY && { paddingVertical: spacing[paddingY] },
      gap && { gap: spacing[gap] },
      corners && { borderRadius: radius[corners] },
      background && { backgroundColor: colors[background] },
      bordered && { borderWidth: 1, borderColor: colors.border },
      flex !== undefined && { flex },
      align && { alignItems: align },
      justify && { justifyContent: justify },
      style,
    ],
  }
}
