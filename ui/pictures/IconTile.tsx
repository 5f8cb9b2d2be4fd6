import { View } from 'react-native'
import { radius } from '../theme/tokens'
import { Icon, type IconProps } from './Icon'

type IconTileProps = Pick<IconProps, 'name' | 'color'> & {
  size?: number
  /** A CSS colour, not a colour role of the theme, because most tiles have a category's tint. */
  background: string
  radius?: number
}

const DISC_FROM = 56

export function IconTile({ name, color, size = 40, background, radius: corners }: IconTileProps) {
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: corners ?? (size >= DISC_FROM ? size / 2 : radius.md),
        backgroundColor: background,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Icon name={name} size={Math.round(size / 2)} color={color} />
    </View>
  )
}
