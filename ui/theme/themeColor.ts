import type { ColorRole, Theme } from './themes'

/** A colour role of the theme, or any CSS colour. */
export type ThemeColor = ColorRole | (string & {})

export function themeColor({ colors }: Theme, color: ThemeColor): string {
  const byRole: Partial<Record<string, string>> = colors
  return byRole[color] ?? color
}
