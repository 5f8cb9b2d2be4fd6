import { typography, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { TEXT_TARGET } from './target'

export function TextLink({ label, href }: { label: string; href: Href }) {
  const { colors } = useTheme().theme
  return (
    <Link
      push
      href={href}
      // As high as a finger needs, it would be torn apart by a second line.
      style={{ ...typography.bodyMedium, ...TEXT_TARGET, flexShrink: 0, color: colors.link }}
    >
      {label}
    </Link>
  )
}
