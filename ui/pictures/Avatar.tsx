import { type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { Picture } from './Picture'

type AvatarProps = {
  uri?: string | null
  name?: string
  size?: number
  style?: StyleProp<ViewStyle & ImageStyle>
}

/**
 * A player's picture. Without one, shows the player's initials on a disc, in a colour that is derived from
 * the name.
 */
export function Avatar({ uri, name = '', size = 32, style }: AvatarProps) {
  const { theme, isDark } = useTheme()
  const circle = { width: size, height: size, borderRadius: size / 2 }
  const face = (
    <View
      style={[
        circle,
        {
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: `hsla(${nameHue(name)}, 45%, 50%, ${isDark ? 0.28 : 0.16})`,
        },
        style,
      ]}
    >
      <Text variant="label" align="center" style={{ fontSize: Math.max(10, 0.38 * size) }}>
        {initials(name)}
      </Text>
    </View>
  )
  if (!uri) return face
  return (
    <Picture
      source={uri}
      fallback={face}
      style={[circle, { backgroundColor: theme.colors.surfaceMuted }, style]}
    />
  )
}

function initials(name: string): string {
  const words = name.replace(/^@/, '').split(/\s+/).filter(Boolean)
  const [first, last] = [words[0], words.at(-1)]
  if (!first || !last) return '?'
  // Spread into characters, because an emoji takes two positions of a string.
  const letters = words.length === 1 ? [...first].slice(0, 2) : [[...first][0], [...last][0]]
  return letters.join('').toUpperCase()
}

function nameHue(name: string): number {
  let hue = 0
  for (let index = 0; index < name.length; index += 1) {
    hue = (hue * 31 + name.charCodeAt(index)) % 360
  }
  return hue
}
