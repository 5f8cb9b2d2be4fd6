import { Text, type TextProps } from './Text'
import { useWholeWords } from './useWholeWords'

type TitleProps = Omit<TextProps, 'children' | 'variant'> & { children: string }

/** The heading of a page. Its font becomes smaller before a word would break in two. */
export function Title({ children, style, ...textProps }: TitleProps) {
  const { onLayout, letters } = useWholeWords(children, 'h1')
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
        letters,
        style,
      ]}
    >
      {children}
    </Text>
  )
}
