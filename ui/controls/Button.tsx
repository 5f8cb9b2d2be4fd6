import type { ReactElement } from 'react'
import {
  ActivityIndicator,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import { Icon, type IconName } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import type { Theme, ToneColors } from '../theme/themes'
import { radius, spacing, type TypographyKey, typography } from '../theme/tokens'
import { TouchExtension, touchExtensionFor } from './TouchExtension'
import { usePressOnce } from './usePressOnce'

export type ButtonVariant =
  | 'primary'
  | 'money'
  | 'positive'
  | 'destructive'
  | 'negative'
  | 'save'
  | 'accent'
  | 'secondary'
  | 'outline'
  | 'link'
  | 'ghost'

type ButtonSize = 'sm' | 'md' | 'lg'

export type ButtonProps = Omit<PressableProps, 'children' | 'disabled' | 'style'> & {
  title: string
  variant?: ButtonVariant
  size?: ButtonSize
  /** Shows a spinner and ignores presses. */
  loading?: boolean
  disabled?: boolean
  /** Accepts both of two quick presses. For buttons that only go one step further, such as "Next" in a tour. */
  repeatable?: boolean
  /** Stretches across the parent instead of hugging the title. */
  fullWidth?: boolean
  leftIcon?: IconName | ReactElement
  rightIcon?: IconName | ReactElement
  style?: StyleProp<ViewStyle>
}

/**
 * Titles are never truncated, because they may contain a price. A long title makes the button taller, so
 * sizes only set the minimum height.
 */
type SizeLook = {
  minHeight: number
  paddingHorizontal: number
  borderRadius: number
  text: TypographyKey
  icon: number
}

const SIZES: Record<ButtonSize, SizeLook> = {
  sm: { minHeight: 32, paddingHorizontal: 12, borderRadius: radius.sm, text: 'label', icon: 16 },
  md: {
    minHeight: 44,
    paddingHorizontal: 16,
    borderRadius: radius.md,
    text: 'bodyMedium',
    icon: 20,
  },
  lg: { minHeight: 52, paddingHorizontal: 22, borderRadius: radius.md, text: 'h3', icon: 20 },
}

/** Extends the touch area of a link to the left and right, because its text may be narrower than a finger. */
const LINK_SIDE_REACH = 8

export function Button({
  title,
  variant = 'primary',
  size = 'md',
  loading = false,
  disabled = false,
  repeatable = false,
  fullWidth = false,
  leftIcon,
  rightIcon,
  onPress,
  style,
  ...pressableProps
}: ButtonProps) {
  const { theme } = useTheme()
  const isDisabled = disabled || loading
  const press = usePressOnce(onPress, title, isDisabled, repeatable)
  const look = buttonLook(theme, variant, isDisabled)
  const { text, icon, ...shape } = SIZES[size]
  const iconLook = { size: icon, color: look.content }
  const isLink = variant === 'link'
  const height = isLink ? typography[text].lineHeight + 2 * spacing.xs : shape.minHeight
  const reach = { y: touchExtensionFor(height), x: isLink ? LINK_SIDE_REACH : 0 }

  return (
    <Pressable
      role="button"
      aria-disabled={isDisabled}
      aria-busy={loading}
      hitSlop={{ top: reach.y, bottom: reach.y, left: reach.x, right: reach.x }}
      {...pressableProps}
      onPress={press}
      disabled={isDisabled}
      style={({ pressed }) => [
        // With "center", the button is only as large as its title needs, in a column as well as in a row of
        // taller neighbours.
        { alignSelf: fullWidth ? 'stretch' : 'center', justifyContent: 'center' },
        { paddingVertical: spacing.xs },
        !isLink && shape,
        look.border && { borderWidth: 1, borderColor: look.border },
        { backgroundColor: pressed ? look.pressed : look.background },
        style,
      ]}
    >
      {reach.y > 0 && <TouchExtension {...reach} />}
      <View style={[styles.content, loading && { opacity: 0 }]}>
        <ButtonIcon icon={leftIcon} {...iconLook} />
        <Text variant={text} align="center" style={{ color: look.content, flexShrink: 1 }}>
          {title}
        </Text>
        <ButtonIcon icon={rightIcon} {...iconLook} />
      </View>
      {loading && (
        <ActivityIndicator aria-hidden color={look.content} style={StyleSheet.absoluteFill} />
      )}
    </Pressable>
  )
}

type ButtonIconProps = { icon?: IconName | ReactElement; size: number; color: string }

function ButtonIcon({ icon, ...look }: ButtonIconProps) {
  return typeof icon === 'string' ? <Icon name={icon} {...look} /> : icon
}

type ButtonLook = { background: string; pressed: string; content: string; border?: string }

function buttonLook(theme: Theme, variant: ButtonVariant, isDisabled: boolean): ButtonLook {
  const look = enabledLook(theme, variant)
  if (!isDisabled) return look

  const { disabledBg, disabledFg } = theme.colors
  if (variant === 'link' || variant === 'ghost') {
    return { background: 'transparent', pressed: 'transparent', content: disabledFg }
  }
  return {
    background: disabledBg,
    pressed: disabledBg,
    content: disabledFg,
    border: variant === 'outline' ? 'transparent' : undefined,
  }
}

function enabledLook({ colors, tone }: Theme, variant: ButtonVariant): ButtonLook {
  switch (variant) {
    case 'primary':
    case 'money':
    case 'positive':
      return {
        background: colors.primary,
        pressed: colors.primaryPressed,
        content: colors.textInverse,
      }
    case 'destructive':
    case 'negative':
      return filled(tone.negative)
    case 'save':
    case 'accent':
      return filled(tone.info)
    case 'secondary':
      return {
        background: colors.surfaceMuted,
        pressed: colors.border,
        content: colors.text,
        border: colors.borderStrong,
      }
    case 'outline':
      return {
        background: 'transparent',
        pressed: colors.surfaceMuted,
        content: colors.text,
        border: colors.borderStrong,
      }
    case 'link':
      return { background: 'transparent', pressed: 'transparent', content: colors.link }
    default:
      return { background: 'transparent', pressed: colors.surfaceMuted, content: colors.text }
  }
}

function filled({ fill, onFill }: ToneColors): ButtonLook {
  return { background: fill, pressed: fill, content: onFill }
}

const styles = StyleSheet.create({
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
  },
})
