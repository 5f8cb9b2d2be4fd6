import { PageName } from '@quorvex/platform/PageName'
import { useIsFocused } from 'expo-router'
import Head from 'expo-router/head'

type PageTitleProps = {
  title: string | undefined
  /** Whether to leave out " | Quorvex", as previews of shared links do. */
  isComplete: boolean
}

/** Sets the title of the browser tab while the page is in front, and announces the page to screen readers. */
export function PageTitle({ title = 'Quorvex', isComplete }: PageTitleProps) {
  const isOpen = useIsFocused()
  return (
    <>
      <Head>
        <title>{isComplete || title.includes('Quorvex') ? title : `${title} | Quorvex`}</title>
      </Head>
      <PageName name={title} isOpen={isOpen} />
    </>
  )
}
