import { Children, type ReactNode } from 'react'
import {
  Text as PlatformText,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'
import { fontFamily, type TypographyKey, typography } from '../theme/tokens'

export type TextProps = PlatformTextProps & {
  variant?: TypographyKey
  /** "inherit" lets a nested text keep the colour of the text around it. */
  color?: ColorRole | 'inherit'
  align?: TextStyle['textAlign']
  bold?: boolean
  /** Digits of one width, so that amounts line up in columns. */
  numeric?: boolean
}

export function Text({
  variant = 'body',
  color = 'text',
  align,
  bold = false,
  numeric = false,
  style,
  children,
  ...textProps
}: TextProps) {
  const { theme } = useTheme()
  const isBoldBody = bold && variant === 'body'
  return (
    <PlatformText
      {...textProps}
      style={[
        typography[isBoldBody ? 'bodyMedium' : variant],
        color !== 'inherit' && { color: theme.colors[color] },
        align && { textAlign: align },
        numeric && { fontVariant: typography.num.fontVariant },
        bold && !isBoldBody && { fontFamily: fontFamily.semibold },
        style,
      ]}
    >
      {withDotsInside(children)}
    </PlatformText>
  )
}

/** A line breaks within what a dot joins, never at the dot: there it would begin or end a line. */
function withDotsInside(children: ReactNode): ReactNode {
  if (typeof children === 'string') {
    return children.replace(/ *· */g, dot => dot.replaceAll(' ', '\u00a0'))
  }
  const hasDot = Array.isArray(children) && children.some(each => String(each).includes('·'))
  return hasDot ? Children.map(children, withDotsInside) : children
}
