import { PageHeader, type PageHeaderProps, useBreakpoint } from '@quorvex/ui'
import type { Href } from 'expo-router'
import { goBack } from './back/goBack'

type PageTopProps = Omit<PageHeaderProps, 'onBack'> & {
  /** Where "Back" leads when the page was opened by a link. */
  home: Href
}

/** The head of a page that lies behind another. Narrow windows have a bar with a way back. */
export function PageTop({ home, ...header }: PageTopProps) {
  const { isDesktop } = useBreakpoint()
  return <PageHeader {...header} onBack={isDesktop ? () => goBack(home) : undefined} />
}
