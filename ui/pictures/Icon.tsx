import { Pressable } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { useTheme } from '../theme/ThemeProvider'
import { type ThemeColor, themeColor } from '../theme/themeColor'
import { type CategoryKey, isCategoryKey } from '../theme/tokens'
import { categoryGlyphs } from './categoryGlyphs'
import { outlineGlyphs } from './outlineGlyphs'

export type IconName = keyof typeof outlineGlyphs | CategoryKey

export type IconProps = {
  name: IconName
  size?: number
  color?: ThemeColor
  /** In units of the 24-unit box that every icon is drawn in. */
  strokeWidth?: number
}

/** From this size on, icons have a thinner line. Otherwise they would look heavier than the text beside them. */
const FINE_STROKE_FROM = 32

export function Icon({ name, size = 20, color = 'text', strokeWidth: ownWidth }: IconProps) {
  const { theme } = useTheme()
  const strokeWidth = ownWidth ?? (size >= FINE_STROKE_FROM ? 1.75 : 2)
  const glyph = { size, strokeWidth, color: themeColor(theme, color) }
  if (isCategoryKey(name)) return <CategoryIcon category={name} {...glyph} />

  const OutlineGlyph = outlineGlyphs[name]
  // Some names come from the service, so they may be unknown.
  return OutlineGlyph ? <OutlineGlyph {...glyph} /> : null
}

Icon.Button = IconButton

type IconButtonProps = {
  icon: IconName
  size: number
  color: ThemeColor
  /** Read by screen readers, which can't read the icon. */
  label: string
  /** How far the touch area extends beyond the icon on each side. */
  reach: number
  onPress: () => void
}

function IconButton({ icon, size, color, label, reach, onPress }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      // Not `hitSlop`, which browsers ignore. The negative margin keeps the padding from changing the layout.
      style={{ padding: reach, margin: -reach }}
    >
      <Icon name={icon} size={size} color={color} />
    </Pressable>
  )
}

type CategoryIconProps = {
  category: CategoryKey
  size: number
  strokeWidth: number
  color: string
}

function CategoryIcon({ category, size, strokeWidth, color }: CategoryIconProps) {
  const { lines, solid } = categoryGlyphs[category]
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      {solid && <Path d={solid} fill={color} />}
      <Path
        d={lines}
        fill="none"
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  )
}
