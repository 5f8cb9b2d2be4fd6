/*
 * Builds one CSS grid template from the same props as the other `Grid`, without measuring anything
 * or keeping state.
 */
import { Children } from 'react'
import { View, type ViewStyle } from 'react-native'
import { spacing } from '../theme/tokens'
import type { GridProps } from './Grid'

/** CSS calculates the number of columns, so the layout is right from the first frame. */
export function Grid({
  children,
  min = 340,
  maxColumns = 3,
  gap = 'lg',
  style,
  testID,
}: GridProps) {
  const gapSize = spacing[gap]
  // As a lower limit for the column width, this rules out more than `maxColumns` columns. With
  // three columns and a gap of 16, a 1200px grid gives about 389px, which beats the minimum of
  // 340.
  const widthAtMaxColumns = `(100% - ${(maxColumns - 1) * gapSize}px) / ${maxColumns}`
  const columns = {
    display: 'grid',
    gridTemplateColumns: `repeat(auto-fill, minmax(min(100%, max(${min}px, ${widthAtMaxColumns})), 1fr))`,
    gap: gapSize,
  }
  return (
    <View testID={testID} style={[columns as object as ViewStyle, style]}>
      {Children.map(Children.toArray(children), child => (
        <View>{child}</View>
      ))}
    </View>
  )
}
