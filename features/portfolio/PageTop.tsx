import { PageHeader, useBreakpoint } from '@quorvex/ui'
import { router } from 'expo-router'

/** The head of a page that lies behind the portfolio. Narrow windows have a bar with a way back. */
export function PageTop({ title }: { title: string }) {
  const { isDesktop } = useBreakpoint()
  return <PageHeader title={title} onBack={isDesktop ? goBack : undefined} />
}

function goBack() {
  if (router.canGoBack()) router.back()
  else router.replace('/portfolio')
}
