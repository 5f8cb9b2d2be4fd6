import { Text, type TextProps } from './Text'
import { useFittingFont } from './useFittingFont'

type TitleProps = Omit<TextProps, 'children' | 'variant'> & { children: string }

/** The heading of a page. Its font becomes smaller before a word would break in two. */
export function Title({ children, style, ...textProps }: TitleProps) {
  const { onLayout, fontStyle } = useFittingFont(children, 'h1')
  return (
    <Text
      {...textProps}
      variant="h1"
      role="heading"
      aria-level={1}
      onLayout={onLayout}
      style={[
        // As wide as its parent, not as its text, because the font size depends on the width.
        { alignSelf: 'stretch' },
        fontStyle,
        style,
      ]}
    >
      {children}
    </Text>
  )
}
