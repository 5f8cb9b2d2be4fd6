import { openWebPage } from '@quorvex/platform/links'
import { Link, type LinkProps } from 'expo-router'
import { Text } from './Text'

type OutsideLinkProps = { href: string; style?: LinkProps['style']; text: string }

/** A link to a page outside the app. The app stays open behind it. */
export function OutsideLink({ href, text, style }: OutsideLinkProps) {
  return (
    <Text color="link">
      <Link
        href={href}
        style={style}
        onPress={event => {
          event.preventDefault()
          void openWebPage(href)
        }}
      >
        {text}
      </Link>
    </Text>
  )
}
