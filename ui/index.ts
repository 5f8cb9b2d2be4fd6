/** The design system. Screens take all of it from here, and from nowhere inside the folder. */

export { successFeedback, tapFeedback } from '@quorvex/platform/haptics'
export { Avatar } from './Avatar'
export { Badge, type BadgeProps } from './Badge'
export { Box, HStack, VStack } from './Box'
export { Button, type ButtonProps, type ButtonVariant } from './Button'
export { type BreakpointInfo, useBreakpoint, usePointer } from './breakpoints'
export { Card } from './Card'
export { Chip } from './Chip'
export { ConfirmDialog } from './ConfirmDialog'
export { ContentContainer } from './ContentContainer'
export { Countdown } from './Countdown'
export { Crest } from './Crest'
export { DateText } from './DateText'
export { Divider } from './Divider'
export { EmptyState } from './EmptyState'
export { easingExit, easingStandard } from './easings'
export { FadeInUp } from './FadeInUp'
export { Field, type FieldProps } from './Field'
export { type DateValue, formatDate, formatRemaining, timeOf } from './formatDate'
export { type Currency, formatMoney } from './formatMoney'
export { Grid } from './Grid'
export { HScroller } from './HScroller'
export { Icon, type IconName, type IconProps } from './Icon'
export { IconTile } from './IconTile'
export { ImageUploader } from './ImageUploader'
export { KeyboardAvoider } from './KeyboardAvoider'
export { Keypad } from './Keypad'
export { KeyValueRow } from './KeyValueRow'
export { Leaderboard, type LeaderboardEntry } from './Leaderboard'
export { ListRow } from './ListRow'
export { Logo, LogoTile } from './Logo'
export { MoneyText } from './MoneyText'
export { supportsViewTransitions, useMotion } from './motion'
export { MovingView, movement } from './moving'
export { OptionPicker, type PickerOption } from './OptionPicker'
export { OutcomeCell } from './OutcomeCell'
export { getNativeOverlayCount, registerNativeOverlay, useNativeOverlayCount } from './overlays'
export { PageHeader, type PageHeaderProps } from './PageHeader'
export { Picture } from './Picture'
export { PressScale } from './PressScale'
export { LivePulse, Pulse } from './Pulse'
export { SectionHeader } from './SectionHeader'
export { SegmentedControl, type SegmentOption } from './SegmentedControl'
export { Sheet, type SheetProps } from './Sheet'
export { Skeleton } from './Skeleton'
export { Spinner } from './Spinner'
export { StatRow, StatTile } from './StatTile'
export { SwipeToConfirm } from './SwipeToConfirm'
export { Table, type TableColumn } from './Table'
export { Text, type TextProps } from './Text'
export {
  type AppearancePreference,
  ThemeProvider,
  useTheme,
} from './ThemeProvider'
export { ToastProvider, ToastViewport, useToast } from './Toasts'
export { TOGGLE_SHAPE, Toggle } from './Toggle'
export {
  type ColorRole,
  darkTheme,
  elevation,
  focusRing,
  lightTheme,
  type Theme,
  type Tone,
  themes,
  withAlpha,
} from './themes'
export { type ToastApi, toast } from './toasts'
export {
  BREAKPOINTS,
  CATEGORY_KEYS,
  type CategoryKey,
  duration,
  easing,
  fontFamily,
  layout,
  palette,
  radius,
  spacing,
  type TypographyKey,
  typography,
} from './tokens'
export { useHasDrafts, useIsTyping } from './typing'
export { type UploadedImage, uploadImage } from './uploadImage'
export { ValueFlash } from './ValueFlash'
