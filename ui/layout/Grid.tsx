import { Children, type ReactNode, useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { type SpacingKey, spacing } from '../theme/tokens'

export type GridProps = {
  children?: ReactNode
  /** The minimum width of a cell. Only a narrower grid has narrower cells. */
  min?: number
  maxColumns?: number
  gap?: SpacingKey
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** Makes cells slightly narrower, so that rounding doesn't push a full row's last cell onto the next line. */
const SLACK_PER_GAP = 1 / 10_000

/** Lays out its children in as many equal columns as fit. A child with `flexGrow` is as high as its row. */
export function Grid({
  children,
  min = 340,
  maxColumns = 3,
  gap = 'lg',
  style,
  testID,
}: GridProps) {
  const [width, setWidth] = useState(0)
  const gapSize = spacing[gap]
  const fittingColumns = Math.floor((width + gapSize) / (min + gapSize))
  const columns = Math.max(1, Math.min(fittingColumns, maxColumns))
  const gaps = columns - 1
  const cellWidth =
    columns === 1 ? '100%' : (width * (1 - gaps * SLACK_PER_GAP) - gaps * gapSize) / columns

  return (
    <View
      testID={testID}
      onLayout={event => setWidth(event.nativeEvent.layout.width)}
      style={[{ flexDirection: 'row', flexWrap: 'wrap', gap: gapSize }, style]}
    >
      {Children.map(Children.toArray(children), child => (
        <View style={{ width: cellWidth }}>{child}</View>
      ))}
    </View>
  )
}
