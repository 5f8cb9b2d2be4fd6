/*
 * Wraps the platform's view so that background, spacing, corners, border and shadow can be given
 * as theme names. Each render reads the current theme, turns the props into a list of styles and
 * passes it on with the remaining view props. Later entries in that list win, so `rounded`
 * overrides the corners of a card and the caller's `style` overrides everything before it.
 */
import { View as PlatformView, type ViewProps, type ViewStyle } from 'react-native'
import { useTheme } from './ThemeProvider'
import { type KitTheme, type ShadowLevel, shadowStyles } from './themes'

type Space = number | keyof KitTheme['spacing']

type KitViewProps = ViewProps & {
  variant?: 'base' | 'transparent' | 'card' | (typeof SURFACES)[number]
  padding?: Space
  paddingHorizontal?: Space
  paddingVertical?: Space
  gap?: Space
  rounded?: number | keyof KitTheme['borderRadius']
  bordered?: boolean
  shadow?: ShadowLevel
}

const SURFACES = ['screen', 'elevated', 'overlay', 'header', 'footer'] as const

export function View({
  variant = 'base',
  padding,
  paddingHorizontal,
  paddingVertical,
  gap,
  rounded,
  bordered = false,
  shadow,
  style,
  ...viewProps
}: KitViewProps) {
  const { theme } = useTheme()
  const { spacing, borderRadius, colors } = theme
  // A number is used as it is, so 16 stays 16, while a name is looked up in the theme's spacing.
  const toPoints = (space: Space) => (typeof space === 'number' ? space : spacing[space])
  const isCard = variant === 'card'
  // A card has the `md` shadow unless the caller names another level. Other variants have none by
  // default.
  const shadowLevel = shadow ?? (isCard ? 'md' : undefined)
  return (
    <PlatformView
      {...viewProps}
      style={[
        { backgroundColor: background(theme, variant) },
        isCard && { borderRadius: borderRadius.lg },
        padding !== undefined && { padding: toPoints(padding) },
        paddingHorizontal !== undefined && { paddingHorizontal: toPoints(paddingHorizontal) },
        paddingVertical !== undefined && { paddingVertical: toPoints(paddingVertical) },
        gap !== undefined && { gap: toPoints(gap) },
        rounded !== undefined && {
          borderRadius: typeof rounded === 'number' ? rounded : borderRadius[rounded],
        },
        bordered && { borderWidth: 1, borderColor: colors.border.default },
        shadowLevel && shadowStyles[shadowLevel],
        style,
      ]}
    />
  )
}

function background(
  { colors: { surface } }: KitTheme,
  variant: NonNullable<KitViewProps['variant']>,
): ViewStyle['backgroundColor'] {
  if (variant === 'base' || variant === 'transparent') return 'transparent'
  if (variant === 'card') return surface.elevated
  // `screen` is the one entry of `SURFACES` whose colour has a different key. A name added there
  // needs a theme colour of the same name.
  return variant === 'screen' ? surface.base : surface[variant]
}
