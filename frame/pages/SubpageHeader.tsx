import { PageHeader, type PageHeaderProps, useBreakpoint } from '@quorvex/ui'
import type { Href } from 'expo-router'
import { goBack } from './back/goBack'

type SubpageHeaderProps = Omit<PageHeaderProps, 'onBack'> & {
  /** Where "Back" leads if the page was opened by a link. */
  home: Href
}

/**
 * The header of a page that players reach from another page. It has a back button only in the desktop layout,
 * because narrow windows have one in the top bar.
 */
export function SubpageHeader({ home, ...header }: SubpageHeaderProps) {
  const { isDesktop } = useBreakpoint()
  return <PageHeader {...header} onBack={isDesktop ? () => goBack(home) : undefined} />
}
