import { goBack } from '@quorvex/frame'
import { PageHeader, useBreakpoint } from '@quorvex/ui'

/** The head of a page that lies behind the portfolio. Narrow windows have a bar with a way back. */
export function PageTop({ title }: { title: string }) {
  const { isDesktop } = useBreakpoint()
  return <PageHeader title={title} onBack={isDesktop ? () => goBack('/portfolio') : undefined} />
}
