// The design system. Other folders import only from this file.

export { successFeedback, tapFeedback } from '@quorvex/platform/haptics'
export { Button, type ButtonProps, type ButtonVariant } from './controls/Button'
export { Chip } from './controls/Chip'
export { Field, type FieldProps } from './controls/Field'
export { Fieldset, LockableFields, useAreFieldsLocked } from './controls/Fieldset'
export { FormattedInput, type FormattedInputProps } from './controls/FormattedInput'
export { ImageUploader } from './controls/ImageUploader'
export { Keypad } from './controls/Keypad'
export { limitDigits } from './controls/limitDigits'
export { OptionPicker, type PickerOption } from './controls/OptionPicker'
export { SegmentedControl, type SegmentOption } from './controls/SegmentedControl'
export { SwipeToConfirm } from './controls/SwipeToConfirm'
export { TOGGLE_SHAPE, Toggle } from './controls/Toggle'
export { TouchExtension, touchExtensionFor } from './controls/TouchExtension'
export { type UploadedImage, uploadImage } from './controls/uploadImage'
export { PressCover, usePressCover } from './controls/usePressCover'
export { usePressOnce } from './controls/usePressOnce'
export { useUpload } from './controls/useUpload'
export { Box, HStack, VStack } from './layout/Box'
export { Card } from './layout/Card'
export { ContentContainer } from './layout/ContentContainer'
export { Divider } from './layout/Divider'
export { Grid } from './layout/Grid'
export { HScroller } from './layout/HScroller'
export { KeepState } from './layout/KeepState'
export { KeyboardAvoider } from './layout/KeyboardAvoider'
export { LongGrid } from './layout/LongGrid'
export { LongList } from './layout/LongList'
export { PageHeader, type PageHeaderProps } from './layout/PageHeader'
export { SectionHeader } from './layout/SectionHeader'
export { AnimatedView, createAnimation } from './motion/animation'
export { FadeInUp } from './motion/FadeInUp'
export { supportsViewTransitions, useMotion } from './motion/motion'
export { PressScale } from './motion/PressScale'
export { LivePulse, Pulse } from './motion/Pulse'
export { ValueFlash } from './motion/ValueFlash'
export { ConfirmDialog } from './overlays/ConfirmDialog'
export { watchFrontSheet } from './overlays/frontSheet'
export {
  closeOverlaysThen,
  getNativeOverlayCount,
  registerNativeOverlay,
  useNativeOverlayCount,
} from './overlays/nativeOverlays'
export { Sheet, type SheetProps } from './overlays/Sheet'
export { AnnouncedOnce, ToastProvider, ToastViewport, useToast } from './overlays/Toasts'
export { areToastsShown, type ToastApi, toast } from './overlays/toastApi'
export { UncoveredView } from './overlays/UncoveredView'
export { Avatar } from './pictures/Avatar'
export { Crest } from './pictures/Crest'
export { Icon, type IconName, type IconProps } from './pictures/Icon'
export { IconTile } from './pictures/IconTile'
export { Logo, LogoTile } from './pictures/Logo'
export { Picture } from './pictures/Picture'
export { Badge, type BadgeProps } from './states/Badge'
export { EmptyState } from './states/EmptyState'
export { Skeleton } from './states/Skeleton'
export { Spinner } from './states/Spinner'
export { KeyValueRow } from './tables/KeyValueRow'
export { LabelledValue } from './tables/LabelledValue'
export { Leaderboard, type LeaderboardEntry } from './tables/Leaderboard'
export { ListRow } from './tables/ListRow'
export { OutcomeCell } from './tables/OutcomeCell'
export { StatRow, StatTile } from './tables/StatTile'
export { Table, type TableColumn } from './tables/Table'
export { Countdown } from './text/Countdown'
export { DateText } from './text/DateText'
export { FirstLine } from './text/FirstLine'
export { type DateValue, formatDate, formatRemaining, timeOf } from './text/formatDate'
export { type Currency, formatMoney } from './text/formatMoney'
export { MoneyText } from './text/MoneyText'
export { Text, type TextProps } from './text/Text'
export { Title } from './text/Title'
export { callAtInterval, useTimeLeft } from './text/timeLeft'
export { useFittingFont } from './text/useFittingFont'
export { type BreakpointInfo, useBreakpoint, usePointer } from './theme/breakpoints'
export { easingExit, easingStandard } from './theme/easings'
export {
  type AppearancePreference,
  ThemeProvider,
  useTheme,
} from './theme/ThemeProvider'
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
} from './theme/themes'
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
} from './theme/tokens'
export { useFontAdjustedHeight } from './theme/useFontAdjustedHeight'
