/*
 * Draws a themed surface around a header, the children and a footer. The props of a box go through
 * `useBoxProps`, together with the look that `cardLook` picks for the tone. The result is spread
 * either on a plain view or, if the card can be pressed, on a `PressArea`, so both look the same.
 */
import { PressArea } from '@quorvex/platform/PressArea'
import type { Href } from 'expo-router'
import type { ReactNode } from 'react'
import { View, type ViewStyle } from 'react-native'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { elevation, type Theme } from '../theme/themes'
import { spacing } from '../theme/tokens'
import { type BoxProps, HStack, useBoxProps } from './Box'

type CardTone = 'default' | 'sunken' | 'raised' | 'accent'

type CardProps = BoxProps & {
  tone?: CardTone
  /** Same as `tone="raised"`, and takes precedence over `tone`. */
  elevated?: boolean
  /**
   * Only the `accent` tone shows it, as a stripe on the left, so it has no effect with `elevated`.
   * Defaults to the theme's primary colour.
   */
  accentColor?: string
  title?: string
  headerRight?: ReactNode
  footer?: ReactNode
  onPress?: () => void
  /** The route that a press opens if there is no `onPress`. */
  href?: Href
}

export function Card({
  tone = 'default',
  elevated = false,
  accentColor,
  title,
  headerRight,
  footer,
  onPress,
  href,
  style,
  children,
  ...boxProps
}: CardProps) {
  const { theme } = useTheme()
  // Works out the padding in effect, with the same fallback as in `useBoxProps`: with
  // `padding="sm"` and no `paddingX`, the sides are `sm`. The footer needs these values to cancel
  // the padding.
  const { padding = 'lg', paddingX = padding, paddingY = padding, gap = 'none' } = boxProps
  const surface = useBoxProps({
    padding,
    radius: 'lg',
    ...boxProps,
    style: [
      { overflow: 'hidden' },
      cardLook(theme, elevated ? 'raised' : tone, accentColor ?? theme.colors.primary),
      style,
    ],
  })
  // The footer's negative margins stretch its background to the card's edges, and `overflow:
  // 'hidden'` on the surface clips it to the rounded corners. In the header, the view with `flex:
  // 1` stays even without a title, because it pushes `headerRight` to the right.
  const content = (
    <>
      {(title || headerRight) && (
        // Minus the card's own gap, so that the content starts at the same distance below every header.
        <HStack style={{ marginBottom: spacing.md - spacing[gap] }}>
          <View style={{ flex: 1 }}>
            {title && (
              <Text variant="h3" role="heading" aria-level={2} numberOfLines={2}>
                {title}
              </Text>
            )}
          </View>
          <View>{headerRight}</View>
        </HStack>
      )}
      {children}
      {footer && (
        <View
          style={{
            marginTop: spacing.lg - spacing[gap],
            marginHorizontal: -spacing[paddingX],
            marginBottom: -spacing[paddingY],
            paddingHorizontal: spacing.lg,
            paddingVertical: spacing.md,
            borderTopWidth: 1,
            borderColor: theme.colors.border,
            backgroundColor: theme.colors.surfaceMuted,
          }}
        >
          {footer}
        </View>
      )}
    </>
  )

  if (!onPress && href === undefined) return <View {...surface}>{content}</View>
  return (
    <PressArea {...surface} href={href} onPress={onPress}>
      {content}
    </PressArea>
  )
}

function cardLook(theme: Theme, tone: CardTone, accentColor: string): ViewStyle {
  switch (tone) {
    case 'sunken':
      return { backgroundColor: theme.colors.surfaceMuted }
    case 'raised':
      return elevation(theme, 1)
    case 'accent':
      // The stripe comes after the spread, so that it replaces any left border from `elevation`.
      return { ...elevation(theme, 0), borderLeftWidth: 3, borderLeftColor: accentColor }
    default:
      return elevation(theme, 0)
  }
}
