/*
 * Renders the kit's button in the measures and colours of the current theme. `SIZES` picks steps
 * on the theme's scales, and `buttonColors` turns the variant and the inactive state into a
 * background, an ink and an optional border. The ink colours both the label and the spinner that
 * replaces it during loading. Disabled and loading buttons share one inactive state, which sets
 * their colours and blocks presses.
 */
import { usePressOnce } from '@quorvex/ui'
import type { ReactNode } from 'react'
import {
  ActivityIndicator,
  Pressable,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { Text } from './Text'
import { useTheme } from './ThemeProvider'
import type { KitTheme } from './themes'

type KitButtonVariant =
  'primary' | 'secondary' | 'outline' | 'ghost' | 'success' | 'error' | 'warning'

/**
 * `style` is narrowed to plain styles because `Button` passes a function of its own to `Pressable`
 * and puts the caller's style last in the result. A function from the caller wouldn't work inside
 * that array.
 */
type KitButtonProps = Omit<PressableProps, 'children' | 'disabled' | 'style'> & {
  variant?: KitButtonVariant
  size?: keyof typeof SIZES
  fullWidth?: boolean
  loading?: boolean
  disabled?: boolean
  children: ReactNode
  style?: StyleProp<ViewStyle>
}

/**
 * The values are names of steps in the theme, not pixels. `fontSize` is looked up in the
 * typography, the others in the spacing and border radii.
 */
const SIZES = {
  sm: { paddingX: 'md', paddingY: 'xs', radius: 'sm', fontSize: 'sm' },
  md: { paddingX: 'lg', paddingY: 'sm', radius: 'md', fontSize: 'md' },
  lg: { paddingX: 'xl', paddingY: 'md', radius: 'lg', fontSize: 'lg' },
} as const

export function Button({
  variant = 'primary',
  size = 'md',
  fullWidth = false,
  loading = false,
  disabled = false,
  children,
  onPress,
  style,
  ...pressableProps
}: KitButtonProps) {
  const { theme } = useTheme()
  const isInactive = disabled || loading
  const press = usePressOnce(onPress, String(children), isInactive)
  const { paddingX, paddingY, radius, fontSize } = SIZES[size]
  const { background, ink, border } = buttonColors(theme, variant, isInactive)

  // The order of the props matters: the caller's props can replace the role and the ARIA values,
  // but not `disabled` or `onPress`, which follow them. In the style array, later entries win, so
  // the caller's `style` overrides even the pressed opacity.
  return (
    <Pressable
      role="button"
      aria-disabled={isInactive}
      aria-busy={loading}
      {...pressableProps}
      disabled={isInactive}
      onPress={press}
      style={({ pressed }) => [
        {
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          alignSelf: fullWidth ? 'stretch' : 'flex-start',
          backgroundColor: background,
          borderColor: border,
          borderWidth: border ? 1 : 0,
          paddingHorizontal: theme.spacing[paddingX],
          paddingVertical: theme.spacing[paddingY],
          borderRadius: theme.borderRadius[radius],
        },
        fullWidth && { width: '100%' },
        pressed && { opacity: 0.7 },
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator size="small" color={ink} />
      ) : (
        <Text center semibold style={{ color: ink, fontSize: theme.typography.fontSize[fontSize] }}>
          {children}
        </Text>
      )}
    </Pressable>
  )
}

/**
 * Without a `border`, the button gets a border width of 0.
 */
type ButtonColors = { background: string; ink: string; border?: string }

function buttonColors(
  theme: KitTheme,
  variant: KitButtonVariant,
  isInactive: boolean,
): ButtonColors {
  const { colors, palette } = theme
  const { primary, secondary, text, border, status } = colors
  // These two stay transparent even when inactive, so they must be handled before the general
  // inactive case below. They differ only in the frame, which ghost doesn't have.
  if (variant === 'outline' || variant === 'ghost') {
    const ink = isInactive ? text.disabled : primary.default
    const frame = isInactive ? border.default : primary.default
    return { background: 'transparent', ink, border: variant === 'outline' ? frame : undefined }
  }
  // Filled variants look the same when inactive: a disabled 'error' button has the same colours as
  // a disabled 'primary' one.
  if (isInactive) return { background: primary.disabled, ink: text.inverse }
  if (variant === 'primary') return { background: primary.default, ink: text.inverse }
  // White text would be hard to read on these colours.
  const ink = palette.neutral.black
  // Only 'secondary', 'success', 'error' and 'warning' get this far. The last three are also keys
  // of `status`, which the lookup relies on.
  return { background: variant === 'secondary' ? secondary.default : status[variant], ink }
}
