import { View } from 'react-native'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { Avatar } from './Avatar'
import { Picture } from './Picture'

type CrestProps = {
  name: string
  image?: string
  /** A team's abbreviation, shown on a tile if there is no image. Without it, initials are shown on a disc. */
  short?: string
  size?: number
}

/** The logo of a team or competitor. Unlike a player's picture, it isn't cropped to a circle. */
export function Crest({ name, image, short, size = 26 }: CrestProps) {
  const { colors } = useTheme().theme
  const square = { width: size, height: size, borderRadius: 5 }
  const letters = short ? (
    <View
      aria-hidden
      style={[
        square,
        { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.surfaceMuted },
      ]}
    >
      <Text
        variant="label"
        color="textSecondary"
        style={{ fontSize: size > 24 ? 13 : 10, letterSpacing: 0 }}
      >
        {short.slice(0, 3)}
      </Text>
    </View>
  ) : (
    <Avatar name={name} size={size} />
  )
  if (!image) return letters
  return <Picture source={image} fallback={letters} contentFit="contain" style={square} />
}
