import { View } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'

/** A thin line between rows. `inset` is the space that it leaves at both ends. */
export function Divider({ inset = 0 }: { inset?: number }) {
  const { colors } = useTheme().theme
  return <View style={{ height: 1, marginHorizontal: inset, backgroundColor: colors.border }} />
}
