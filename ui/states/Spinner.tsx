/*
 * Shows the platform's activity indicator in a colour role of the theme. The caller's props come
 * last, so they can replace the label.
 */
import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'

type SpinnerProps = Omit<ActivityIndicatorProps, 'color'> & { color?: ColorRole }

export function Spinner({ color = 'primary', ...indicatorProps }: SpinnerProps) {
  const { colors } = useTheme().theme
  return <ActivityIndicator color={colors[color]} aria-label="Loading" {...indicatorProps} />
}
