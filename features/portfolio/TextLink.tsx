import { typography, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'

export function TextLink({ label, href }: { label: string; href: Href }) {
  const { colors } = useTheme().theme
  return (
    <Link push href={href} style={{ ...typography.bodyMedium, color: colors.link }}>
      {label}
    </Link>
  )
}
