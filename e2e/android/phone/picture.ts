/** Draws the layout as a page that any browser shows. */
import { device } from './device'
import type { Box } from './layout'
import { lettersOf, lineHeightOf, typefaces } from './text'
import type { Loose, View } from './views'

/**
 * Replaces all signs in one pass, so the ampersand of a new entity isn't escaped again: `<`
 * becomes `&#60;`. Style values need this too, because a quote in one would end the `style`
 * attribute.
 */
const safe = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/**
 * Windows are drawn in list order, so a later sheet covers the earlier ones. The body has the size
 * of the screen and clips what sticks out.
 */
export function picture(windows: Box[]): string {
  const faces = [...typefaces].map(
    ([name, { file }]) => `@font-face{font-family:'${name}';src:url('file://${file}')}`,
  )
  const { width, height } = device.screen
  return `<!doctype html><meta charset="utf-8"><style>${faces.join('')}
*{box-sizing:border-box;margin:0}div,svg{position:absolute}
p{white-space:pre;min-height:1em}.cut>p:last-of-type{overflow:hidden;text-overflow:ellipsis}
body{position:relative;width:${width}px;height:${height}px;overflow:hidden}</style>
<body>${windows.map(window => drawing(window)).join('')}`
}

const COPIED =
  /^(backgroundColor|border.*|color|fontFamily|letterSpacing|opacity|textAlign|zIndex)$/
/**
 * These numbers have no unit in CSS. Other copied numbers are lengths and get `px`.
 */
const PLAIN_NUMBERS = ['opacity', 'zIndex']

/**
 * Every element is absolutely positioned inside its parent's element, so window positions have to
 * become relative ones. CSS counts from inside the parent's border, which is therefore subtracted
 * too: a child at x 22 in a parent at x 10 with a border of 2 gets `left:10px`. `border:0 solid`
 * has to come before the copied rules, so that they can override it.
 */
function css({ style, text, ...box }: Box, parent?: Box): string {
  const { fontSize = 14, overflow, transform = [] } = style
  const rules = Object.entries(style)
    .filter(([name, value]) => COPIED.test(name) && value !== undefined)
    .map(([name, value]) => {
      const unit = typeof value === 'number' && !PLAIN_NUMBERS.includes(name) ? 'px' : ''
      return `${name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)}:${value}${unit}`
    })
  // Keeps the order of the steps, which affects the result. `[{ translateX: 5 }, { scale: 2 }]`
  // becomes `translateX(5px) scale(2)`.
  const moves = transform.flatMap((step: object) =>
    Object.entries(step).map(
      ([name, value]) => `${name}(${value}${name.startsWith('translate') ? 'px' : ''})`,
    ),
  )
  const letters = lettersOf(box.view)
  const isClipped = overflow === 'hidden' || overflow === 'scroll'
  return safe(
    [
      'border:0 solid',
      ...rules,
      `left:${box.x - (parent?.x ?? 0) - (parent?.style.borderWidth ?? 0)}px`,
      `top:${box.y - (parent?.y ?? 0) - (parent?.style.borderWidth ?? 0)}px`,
      `width:${box.width}px`,
      `height:${box.height}px`,
      `font-size:${fontSize * letters * (text?.scale ?? 1)}px`,
      `line-height:${lineHeightOf(style, letters)}px`,
      isClipped ? 'overflow:hidden' : '',
      moves.length > 0 ? `transform:${moves.join(' ')}` : '',
    ].join(';'),
  )
}

function drawing(box: Box, parent?: Box): string {
  const { view, text, children } = box
  if (view.type.startsWith('RNSVGSvg')) return vector(box, parent)
  // The layout has already broken the text into lines. Each gets its own paragraph, which the
  // browser may not wrap again.
  const lines = text?.lines.map(line => `<p>${safe(line.trim())}</p>`) ?? []
  const inside = children.map(child => drawing(child, box))
  return `<div${text?.isCut ? ' class="cut"' : ''} style="${css(box, parent)}">${[...lines, ...inside].join('')}</div>`
}

function vector(box: Box, parent?: Box): string {
  const { vbWidth = box.width, vbHeight = box.height, color } = box.view.props
  // The layout stops at the `RNSVG` views, so `box.children` is empty here and the shapes come
  // from the view itself.
  const shapes = box.view.children.map(child => shape(child)).join('')
  // Shapes painted with `currentColor` take this colour. Without a `color` prop this gives
  // `color:none`, which browsers ignore, so a colour from the style still applies.
  return `<svg viewBox="0 0 ${vbWidth} ${vbHeight}" style="${css(box, parent)};color:${paint(color)}">${shapes}</svg>`
}

const TAGS: Record<string, string> = { RNSVGPath: 'path', RNSVGCircle: 'circle', RNSVGRect: 'rect' }

function shape(view: View['children'][number]): string {
  if ('text' in view) return ''
  const { fill, stroke, strokeWidth, d, cx, cy, r, x, y, width, height } = view.props
  const given = { d, cx, cy, r, x, y, width, height, 'stroke-width': strokeWidth }
  // An undefined `fill` is left out, so the shape inherits one, whereas `null` is written as
  // `none`.
  const attributes = Object.entries({
    ...given,
    ...(fill !== undefined && { fill: paint(fill) }),
    ...(stroke && { stroke: paint(stroke) }),
  }).filter(([, value]) => value !== undefined && value !== null)
  // Other types become a group, so that their children are still drawn.
  const tag = TAGS[view.type] ?? 'g'
  const inside = view.children.map(shape).join('')
  return `<${tag} ${attributes.map(([name, value]) => `${name}="${value}"`).join(' ')}>${inside}</${tag}>`
}

/** Colours come as numbers, alpha first. */
function paint(colour: Loose): string {
  if (colour?.type === 2) return 'currentColor'
  const value = colour?.payload ?? colour
  if (typeof value !== 'number') return value ?? 'none'
  // `>>> 0` makes a negative number unsigned, and the padding keeps a leading zero alpha. -65536
  // becomes `ffff0000`, then `#ff0000ff`, since CSS wants alpha last.
  const hex = (value >>> 0).toString(16).padStart(8, '0')
  return `#${hex.slice(2)}${hex.slice(0, 2)}`
}
