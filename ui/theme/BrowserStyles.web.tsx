import type { Theme } from './themes'

/** Styles that browsers only accept in a stylesheet, not on single elements. */
export function BrowserStyles({ theme }: { theme: Theme }) {
  return <style>{colorRules(theme) + RULES}</style>
}

/**
 * Sets the colours of scroll bars, and draws the focus rings.
 *
 * Text fields draw their own ring. Their margin keeps it visible when the browser scrolls to them. Elements
 * with a `tabindex` of -1 get no ring, because only the app focuses them, not the player.
 *
 * Strips and dialogs would cut off a ring around their content, so it is drawn inside. Strips also fade at
 * their ends. Their padding keeps a focused element out of the fade.
 */
function colorRules({ mode, colors }: Theme): string {
  return `
    :root { color-scheme: ${mode} }
    :is(input, textarea) { scroll-margin: 16px }
    :is(input, textarea):focus-visible, [tabindex='-1']:not(button):focus-visible { outline: none }
    :focus-visible:not(input, textarea) {
      outline: 2px solid ${colors.borderFocus};
      outline-offset: 2px;
    }
    :has(> [data-press-underlay]:focus-visible) {
      outline: 2px solid ${colors.borderFocus};
      outline-offset: -2px;
    }
    [data-strip] :focus-visible, dialog div:not([role]):focus-visible { outline-offset: -2px }
    [data-strip] { scroll-padding-inline: 24px }
  `
}

const CONTROLS = ':is(a, button, input, textarea, select, [tabindex])'

/**
 * The content of a `PressArea` lets clicks through to the pressable element beneath it, except clicks on
 * other controls.
 */
const PRESS_RULES = `
  [data-press-underlay]:focus-visible { outline: none }
  [data-press-underlay] ~ * { pointer-events: none }
  [data-press-underlay] ~ ${CONTROLS}, [data-press-underlay] ~ * ${CONTROLS} {
    pointer-events: auto;
  }
`

/**
 * A quick second click may land on a button that the first one has brought there. It must not select the
 * button's text.
 */
const UNSELECTABLE_BUTTONS = `
  :is(button, [role='button'], [role='tab'], [role='radio'], [role='switch']) { -webkit-user-select: none; user-select: none }
`

/** Some phones' browsers zoom in on fields with a smaller font, and don't zoom out again. */
const FIELD_FONT_SIZE = `
  @media (pointer: coarse) { :is(input, textarea, select) { font-size: 16px !important } }
`

/** `Sheet` dims the page itself, with an animation. */
const NO_BACKDROP = 'dialog::backdrop { background: none }'

/** `PageName` adds a hidden main heading to each page. Remove it from pages that have a visible one. */
const ONE_HEADING = '[data-page-name]:has(~ h1, ~ * h1) { display: none }'

const RULES = PRESS_RULES + UNSELECTABLE_BUTTONS + FIELD_FONT_SIZE + NO_BACKDROP + ONE_HEADING
