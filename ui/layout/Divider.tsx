import { View } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'

/** A hairline between rows; `inset` stays free at both ends. */
export function Divider({ inset = 0 }: { inset?: number }) {
  const { colors } = useTheme().theme
  return <View style={{ height: 1, marginHorizontal: inset, backgroundColor: colors.border }} />
}
