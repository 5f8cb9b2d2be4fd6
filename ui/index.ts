/** The design system. Screens take all of it from here, and from nowhere inside the folder. */

export { successFeedback, tapFeedback } from '@quorvex/platform/haptics'
export type { BadgeProps } from './Badge'
export { Badge } from './Badge'
export type { BoxProps } from './Box'
export { Box, HStack, VStack } from './Box'
export type { ButtonProps, ButtonVariant } from './Button'
export { Button } from './Button'
export type { BreakpointInfo } from './breakpoints'
export { useBreakpoint, usePointer } from './breakpoints'
export { Card } from './Card'
export { ConfirmDialog } from './ConfirmDialog'
export { ContentContainer } from './ContentContainer'
export { Divider } from './Divider'
export { EmptyState } from './EmptyState'
export { FadeInUp } from './FadeInUp'
export { Grid } from './Grid'
export type { IconName, IconProps } from './Icon'
export { Icon } from './Icon'
export { IconTile } from './IconTile'
export { KeyboardAvoider } from './KeyboardAvoider'
export { KeyValueRow } from './KeyValueRow'
export { ListRow } from './ListRow'
export { Logo, LogoTile } from './Logo'
export { easingExit, easingStandard, supportsViewTransitions, useMotion } from './motion'
export { getNativeOverlayCount, registerNativeOverlay, useNativeOverlayCount } from './overlays'
export { PageHeader } from './PageHeader'
export { PressScale } from './PressScale'
export { LivePulse, Pulse } from './Pulse'
export { SectionHeader } from './SectionHeader'
export type { SheetProps } from './Sheet'
export { Sheet } from './Sheet'
export { Skeleton } from './Skeleton'
export { Spinner } from './Spinner'
export { StatRow, StatTile } from './StatTile'
export { SwipeToConfirm } from './SwipeToConfirm'
export type { TableColumn } from './Table'
export { Table } from './Table'
export type { TextProps } from './Text'
export { Text } from './Text'
export type { AppearancePreference, Experience } from './ThemeProvider'
export { ThemeProvider, useTheme } from './ThemeProvider'
export { ToastProvider, ToastViewport, useToast } from './Toasts'
export type { ColorRole, Theme, ThemeMode, Tone } from './themes'
export { darkTheme, elevation, focusRing, lightTheme, themes, withAlpha } from './themes'
export type { ToastApi, ToastOptions } from './toasts'
export { toast } from './toasts'
export type { CategoryKey, RadiusKey, SpacingKey, TypographyKey } from './tokens'
export {
  BREAKPOINTS,
  CATEGORY_KEYS,
  duration,
  easing,
  fontFamily,
  layout,
  palette,
  radius,
  spacing,
  typography,
} from './tokens'
export { ValueFlash } from './ValueFlash'
