import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'
import { useTheme } from './ThemeProvider'
import type { ColorRole } from './themes'

type SpinnerProps = Omit<ActivityIndicatorProps, 'color'> & { color?: ColorRole }

export function Spinner({ color = 'primary', ...indicatorProps }: SpinnerProps) {
  const { colors } = useTheme().theme
  return <ActivityIndicator color={colors[color]} aria-label="Loading" {...indicatorProps} />
}
