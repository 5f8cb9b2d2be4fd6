import { typography, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'

/** Makes the link 44 pixels high, so that it is easy to tap, without taking more space in the layout. */
const TAP_TARGET_STYLE = { lineHeight: 44, marginVertical: -12 } as const

export function TextLink({ label, href }: { label: string; href: Href }) {
  const { colors } = useTheme().theme
  return (
    <Link
      push
      href={href}
      // The link must not wrap, because its lines would be too far apart.
      style={{ ...typography.bodyMedium, ...TAP_TARGET_STYLE, flexShrink: 0, color: colors.link }}
    >
      {label}
    </Link>
  )
}
