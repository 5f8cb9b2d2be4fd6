/** Measures texts in the app's own fonts. */
import { readFileSync } from 'node:fs'
import { type Font, parse } from 'opentype.js'
import type { TextStyle } from 'react-native'
import { device } from './device'
import { type Style, styleOf, type View } from './views'

const FALLBACK = 'Barlow-Regular'
const WEIGHTS: Record<string, number> = { Regular: 400, Medium: 500, SemiBold: 600, Bold: 700 }

type Typeface = { font: Font; widths: Map<string, number> }

const typefaces = new Map<string, Typeface>()

/** Loads a font from its package: "IBMPlexSans-Medium" is in "@expo-google-fonts/ibm-plex-sans". */
function typeface(name: string): Typeface {
  const known = typefaces.get(name)
  if (known) return known
  const [family = '', cut = ''] = name.split('-')
  const folder = family.replace(/(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])/g, '-').toLowerCase()
  const weight = `${WEIGHTS[cut]}${cut}`
  const file = require.resolve(`@expo-google-fonts/${folder}/${weight}/${family}_${weight}.ttf`)
  const font = parse(new Uint8Array(readFileSync(file)).buffer)
  const made = { font, widths: new Map() }
  typefaces.set(name, made)
  return made
}

function measureWidth(text: string, style: TextStyle, fontScale: number) {
  const { fontFamily, fontSize = 14, letterSpacing = 0 } = style
  const { font, widths } = typeface(fontFamily?.includes('-') ? fontFamily : FALLBACK)
  const width = widths.get(text) ?? font.getAdvanceWidth(text, 1)
  widths.set(text, width)
  return width * fontSize * fontScale + letterSpacing * text.length
}

/** The device's font scale, limited by the text's own `maxFontSizeMultiplier`. */
const fontScaleOf = ({ props }: View) =>
  Math.min(device.fontScale, props.maxFontSizeMultiplier ?? device.fontScale)

function lineHeightOf(
  { fontSize = 14, lineHeight = Math.ceil(fontSize * 1.2) }: TextStyle,
  fontScale: number,
) {
  return lineHeight * fontScale
}

type Run = { text: string; style: TextStyle }

/** Returns the parts of a text that differ in style. An empty input is as large as its placeholder. */
function runsOf(view: View): Run[] {
  const { value, placeholder = ' ' } = view.props
  return view.type === 'Text'
    ? runsIn(view, {})
    : [{ text: value || placeholder, style: styleOf(view) }]
}

function runsIn(view: View, around: Style): Run[] {
  const style = { ...around, ...styleOf(view) }
  return view.children.flatMap(child => {
    if (child.isHidden) return []
    if (!('text' in child)) return runsIn(child, style)
    return [
      { text: style.textTransform === 'uppercase' ? child.text.toUpperCase() : child.text, style },
    ]
  })
}

export type TextLayout = {
  width: number
  height: number
  /** Whether the text is truncated with an ellipsis. */
  isTruncated: boolean
}

/** Breaks a text into lines that fit the available width. */
export function layOutText(view: View, availableWidth: number): TextLayout {
  const runs = runsOf(view)
  const fontScale = fontScaleOf(view)
  // A line's width, with and without the spaces at its end. These spaces may overflow.
  const lines = [{ width: 0, visibleWidth: 0 }]
  for (const { text, style } of runs) {
    for (const part of text.split(/(\n| +)/).filter(Boolean)) {
      const line = lines.at(-1) ?? { width: 0, visibleWidth: 0 }
      const width = part === '\n' ? 0 : measureWidth(part, style, fontScale)
      const isBlank = part.trim() === ''
      const fits = line.width === 0 || isBlank || line.width + width <= availableWidth + 0.1
      if (part === '\n') lines.push({ width: 0, visibleWidth: 0 })
      else if (fits) {
        line.width += width
        if (!isBlank) line.visibleWidth = line.width
      } else lines.push({ width, visibleWidth: width })
    }
  }
  const visibleLines = lines.slice(0, view.props.numberOfLines || undefined)
  const isTooLong =
    lines.length > visibleLines.length ||
    visibleLines.some(({ visibleWidth }) => visibleWidth > availableWidth + 1)
  const height = visibleLines.length * lineHeightOf(runs[0]?.style ?? {}, fontScale)
  if (!isTooLong) {
    return {
      width: Math.ceil(Math.max(...visibleLines.map(line => line.visibleWidth))),
      height,
      isTruncated: false,
    }
  }
  // With `adjustsFontSizeToFit`, the text shrinks to fit instead of being truncated.
  return { width: availableWidth, height, isTruncated: view.props.adjustsFontSizeToFit !== true }
}
