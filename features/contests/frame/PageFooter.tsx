import { usePageFooter, useSlipBarSpace } from '@quorvex/exchange/slip'
import { useTheme } from '@quorvex/ui'
import { useFocusEffect } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { View } from 'react-native'

/**
 * A bar below the scrolling page. It reports its height, so that the bar about a new challenge floats above
 * it and doesn't move its buttons.
 */
export function PageFooter({ children }: { children: ReactNode }) {
  const { colors } = useTheme().theme
  const slipBarHeight = useSlipBarSpace()
  const [height, setHeight] = useState(0)
  useFocusEffect(() => {
    usePageFooter.setState({ height })
    return () => usePageFooter.setState({ height: 0 })
  })
  return (
    <View
      onLayout={event => setHeight(event.nativeEvent.layout.height)}
      style={{
        paddingBottom: slipBarHeight,
        borderTopWidth: 1,
        borderColor: colors.border,
        backgroundColor: colors.surface,
      }}
    >
      {children}
    </View>
  )
}
