import type { CSSProperties } from 'react'
import { Text, type TextProps } from 'react-native'
import { phrasesOf } from './phrases'

/** Breaks only where it is wider than the whole line. */
const PHRASE: CSSProperties = { display: 'inline-block', maxWidth: '100%' }

/**
 * A space with a dot on it. Browsers leave the spaces out that end a line, and so the dot goes where
 * the next phrase begins a new one.
 */
const DOTTED_SPACE: CSSProperties = {
  whiteSpace: 'normal',
  wordSpacing: '0.5em',
  backgroundImage: 'radial-gradient(circle at center 0.72em, currentColor 0.07em, #0000 0.1em)',
}

/** For readers of the text: screen readers, and whoever copies it. */
const UNSEEN: CSSProperties = { fontSize: 0, lineHeight: 0 }

/** A text whose lines break at the dots between its phrases, and never show a dot there. */
export function PhrasesText({ children, ...textProps }: TextProps) {
  return (
    <Text {...textProps}>
      {phrasesOf(children).map((phrase, place) => [
        place > 0 && (
          <span key={`dot ${place}`} style={DOTTED_SPACE}>
            {' '}
          </span>
        ),
        <span key={place} style={PHRASE}>
          {place > 0 && <span style={UNSEEN}>{'·\u00a0'}</span>}
          {phrase}
        </span>,
      ])}
    </Text>
  )
}
