import { Pressable } from 'react-native'
import { Icon, type IconName } from './Icon'
import type { ThemeColor } from './themeColor'

type IconButtonProps = {
  icon: IconName
  size: number
  color: ThemeColor
  /** What a screen reader says: the icon alone tells it nothing. */
  label: string
  /** How far beyond the icon a press still counts, on every side. */
  reach: number
  onPress: () => void
}

export function IconButton({ icon, size, color, label, reach, onPress }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      // Not `hitSlop`, which browsers ignore: this reaches just as far and takes no room.
      style={{ padding: reach, margin: -reach }}
    >
      <Icon name={icon} size={size} color={color} />
    </Pressable>
  )
}
