import { translationSafe } from '@quorvex/platform/translationSafe'
import type { ReactNode } from 'react'
import {
  PixelRatio,
  Text as PlatformText,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'
import { fontFamily, type TypographyKey, typography } from '../theme/tokens'

export type TextProps = PlatformTextProps & {
  /**
   * The maximum number of lines at the default font size. With a larger font, there are more lines for the
   * same text.
   */
  numberOfLines?: number
  variant?: TypographyKey
  /** "inherit" lets a nested text keep the colour of the text around it. */
  color?: ColorRole | 'inherit'
  align?: TextStyle['textAlign']
  bold?: boolean
  /** Digits of one width, so that amounts line up in columns. */
  numeric?: boolean
}

/**
 * Text that is already large, or in small boxes side by side. It follows the device's font size only up to
 * `MAX_FONT_SCALE`.
 */
const LIMITED_VARIANTS = new Set<TypographyKey>([
  'display',
  'h1',
  'h2',
  'h3',
  'label',
  'numLg',
  'num',
  'numSm',
  'mono',
])
const MAX_FONT_SCALE = 1.5

/**
 * Players could cover the content around their text with many empty lines, or with many accents on one
 * letter. So only one empty line and three accents in a row are kept.
 */
const EMPTY_LINES = /\n(?:[^\S\n]*\n){2,}/g
const STACKED_ACCENTS = /([\u0300-\u036f]{3})[\u0300-\u036f]+/g

export function Text({
  variant = 'body',
  color = 'text',
  align,
  bold = false,
  numeric = false,
  numberOfLines,
  style,
  children,
  ...textProps
}: TextProps) {
  const { theme } = useTheme()
  const maxScale = LIMITED_VARIANTS.has(variant) ? MAX_FONT_SCALE : undefined
  const isBoldBody = bold && variant === 'body'
  return (
    <PlatformText
      maxFontSizeMultiplier={maxScale}
      numberOfLines={
        textProps.adjustsFontSizeToFit ? numberOfLines : scaledLineCount(numberOfLines, maxScale)
      }
      {...textProps}
      style={[
        // Left by default, so that right-to-left text also stays next to the other texts in its row.
        { textAlign: align ?? 'left' },
        typography[isBoldBody ? 'bodyMedium' : variant],
        color !== 'inherit' && { color: theme.colors[color] },
        numeric && { fontVariant: typography.num.fontVariant },
        bold && !isBoldBody && { fontFamily: fontFamily.semibold },
        style,
      ]}
    >
      {limitGapsAndAccents(translationSafe(children))}
    </PlatformText>
  )
}

function limitGapsAndAccents(text: ReactNode) {
  return typeof text === 'string'
    ? text.replace(EMPTY_LINES, '\n\n').replace(STACKED_ACCENTS, '$1')
    : text
}

/** Increases the number of lines in proportion to the font size. */
function scaledLineCount(lines: number | undefined, maxScale = Number.POSITIVE_INFINITY) {
  const fontScale = Math.min(PixelRatio.getFontScale(), maxScale)
  return lines && Math.floor(lines * Math.max(1, fontScale))
}
