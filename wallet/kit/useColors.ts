/*
 * Rearranges a theme's colours into groups named by use, such as `buttons` and `views`.
 * `useColors` picks the theme, and `colorMap` does the renaming. No colour is defined here: the
 * values come from the theme's `colors` and `palette`.
 */
import { useTheme } from './ThemeProvider'
import { darkTheme, type KitTheme, lightTheme } from './themes'

/**
 * Follows from the function's result, so a key added to `colorMap` is in the type without a second
 * edit.
 */
type KitColorMap = ReturnType<typeof colorMap>

/** The theme's colours by what they are used for. */
export function useColors(options?: { mode?: KitTheme['mode'] }): KitColorMap {
  // Called even if `mode` makes its result unnecessary, because React needs the same hooks on each
  // render.
  const { theme } = useTheme()
  if (!options?.mode) return colorMap(theme)
  // A given mode bypasses the provider's theme, even if that theme has the same mode.
  return colorMap(options.mode === 'dark' ? darkTheme : lightTheme)
}

/**
 * Returns a new object for each call, so the result is no stable dependency for an effect. The
 * theme's own groups are spread first, and later keys win: `toggle` and `text` are replaced by the
 * versions below, while `status` and `primary` pass through unchanged.
 */
function colorMap({ colors, palette }: KitTheme) {
  const { toggle, text, orderBook, primary, secondary, status, surface, border, rewards, market } =
    colors
  return {
    ...colors,
    absolutes: palette,
    toggle: {
      background: toggle.background,
      button: { active: toggle.activeBackground, inactive: toggle.inactiveBackground },
      text: { active: toggle.activeText, inactive: toggle.inactiveText },
    },
    order_book: orderBook,
    buttons: {
      text: {
        success: text.inverse,
        error: text.inverse,
        close: primary.default,
        info: text.primary,
      },
      borders: {
        success: status.success,
        error: status.error,
        close: primary.default,
        info: border.strong,
      },
      background: {
        success: status.success,
        action: primary.default,
        error: status.error,
        warning: status.warning,
        close: surface.elevated,
        info: surface.elevated,
        squares: palette.accent.purple,
        competition: palette.accent.teal,
      },
    },
    views: {
      background: surface.base,
      header: surface.header,
      body: palette.neutral.gray500,
      footer: surface.footer,
      gold: rewards.gold,
      input: surface.input,
      disabled_input: surface.inputDisabled,
      blur: surface.blur,
      dark_blur: surface.blurHeavy,
      liquidMarket: market.liquid,
      illiquidMarket: market.illiquid,
    },
    borders: { light: border.subtle, dark: border.strong, input: border.input },
    text: {
      white: palette.neutral.white,
      h1: text.primary,
      h2: text.primary,
      highlight: secondary.default,
      description: text.secondary,
      descriptionLight: text.tertiary,
      action: primary.default,
      input: text.primary,
      placholder: text.placeholder,
      warning: status.warning,
      success: status.success,
      error: status.error,
      gold: rewards.gold,
      silver: rewards.silver,
      bronze: rewards.bronze,
    },
  }
}
