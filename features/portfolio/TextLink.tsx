import { typography, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { TEXT_TARGET } from './target'

export function TextLink({ label, href }: { label: string; href: Href }) {
  const { colors } = useTheme().theme
  return (
    <Link push href={href} style={{ ...typography.bodyMedium, ...TEXT_TARGET, color: colors.link }}>
      {label}
    </Link>
  )
}
