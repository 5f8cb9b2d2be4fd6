import { typography, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'

/** What a finger hits without aiming, in no more room than the line takes without. */
const TARGET = { lineHeight: 44, marginVertical: -12 } as const

export function TextLink({ label, href }: { label: string; href: Href }) {
  const { colors } = useTheme().theme
  return (
    <Link
      push
      href={href}
      // As high as a finger needs, it would be torn apart by a second line.
      style={{ ...typography.bodyMedium, ...TARGET, flexShrink: 0, color: colors.link }}
    >
      {label}
    </Link>
  )
}
