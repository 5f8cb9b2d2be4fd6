import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { layout } from '../theme/tokens'

type ContentContainerProps = {
  children?: ReactNode
  width?: keyof typeof MAX_WIDTHS
  /** Removes the gutters, so that the content reaches the sides of the window. */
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

/** The column with a page's content: centred, with a maximum width and gutters at the sides. */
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
