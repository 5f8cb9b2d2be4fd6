import type { Theme } from './themes'

/** What only a stylesheet can tell a browser. */
export function BrowserStyles({ theme }: { theme: Theme }) {
  return <style>{colorRules(theme) + RULES}</style>
}

/**
 * Scroll bars in the theme's shade, and the focus ring: text fields draw one of their own, which comes into sight
 * with them, and a place needs none.
 * What has the focus stands clear of the ends of a strip, which fade. A text that scrolls by the arrows fills its
 * sheet, which would cut off a ring around it.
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

/** See PressArea: clicks on its content reach what lies beneath, save those on controls. */
const PRESS_RULES = `
  [data-press-underlay]:focus-visible { outline: none }
  [data-press-underlay] ~ * { pointer-events: none }
  [data-press-underlay] ~ ${CONTROLS}, [data-press-underlay] ~ * ${CONTROLS} {
    pointer-events: auto;
  }
`

/** A hasty second click lands on what the first one opened: it must not mark a button's text. */
const UNMARKED_BUTTONS = `
  :is(button, [role='button'], [role='tab'], [role='radio'], [role='switch']) { -webkit-user-select: none; user-select: none }
`

/** Some phones zoom in on a field with smaller letters, and stay so. */
const LETTERS_IN_FIELDS = `
  @media (pointer: coarse) { :is(input, textarea, select) { font-size: 16px !important } }
`

/** What lies beneath a modal window is dimmed by the window's content, which fades in. */
const NO_BACKDROP = 'dialog::backdrop { background: none }'

/** A page that shows a main heading needs no unseen one. See PageName. */
const ONE_HEADING = '[data-page-name]:has(~ h1, ~ * h1) { display: none }'

const RULES = PRESS_RULES + UNMARKED_BUTTONS + LETTERS_IN_FIELDS + NO_BACKDROP + ONE_HEADING
