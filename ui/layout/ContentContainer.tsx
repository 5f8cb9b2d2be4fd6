import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { layout } from '../theme/tokens'

type ContentContainerProps = {
  children?: ReactNode
  width?: keyof typeof MAX_WIDTHS
  /** Content reaches the window's sides. */
  bleed?: boolean
  style?: StyleProp<ViewStyle>
}

export const MAX_WIDTHS = {
  narrow: layout.contentNarrow,
  default: layout.content,
  wide: layout.contentWide,
  board: layout.contentBoard,
  full: undefined,
}

/** A page's column: centred, no wider than reads well, clear of the window's sides. */
export function ContentContainer({
  children,
  width = 'default',
  bleed = false,
  style,
}: ContentContainerProps) {
  const { gutter } = useBreakpoint()
  return (
    <View
      style={[
        {
          width: '100%',
          maxWidth: MAX_WIDTHS[width],
          alignSelf: 'center',
          paddingHorizontal: bleed ? 0 : gutter,
        },
        style,
      ]}
    >
      {children}
    </View>
  )
}
