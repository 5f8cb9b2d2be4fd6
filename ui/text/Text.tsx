import {
  Text as PlatformText,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'
import { fontFamily, type TypographyKey, typography } from '../theme/tokens'
import { PhrasesText } from './PhrasesText'
import { hasDots } from './phrases'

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
  const breaksAtDots = textProps.numberOfLines !== 1 && hasDots(children)
  const SetText = breaksAtDots ? PhrasesText : PlatformText
  return (
    <SetText
      {...textProps}
      style={[
        // Beside the row's other texts, whichever way its letters run.
        { textAlign: align ?? 'left' },
        typography[isBoldBody ? 'bodyMedium' : variant],
        color !== 'inherit' && { color: theme.colors[color] },
        numeric && { fontVariant: typography.num.fontVariant },
        bold && !isBoldBody && { fontFamily: fontFamily.semibold },
        style,
      ]}
    >
      {children}
    </SetText>
  )
}
