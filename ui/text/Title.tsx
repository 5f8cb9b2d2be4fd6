import { Text, type TextProps } from './Text'
import { useWholeWords } from './useWholeWords'

type TitleProps = Omit<TextProps, 'children' | 'variant'> & { children: string }

/** The heading of a page. Its letters get smaller before one of its words would break in two. */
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
        // Not as wide as its letters: they follow its width.
        { alignSelf: 'stretch' },
        letters,
        style,
      ]}
    >
      {children}
    </Text>
  )
}
