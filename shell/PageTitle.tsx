import { PageName } from '@quorvex/platform/PageName'
import { useIsFocused } from 'expo-router'
import Head from 'expo-router/head'

type PageTitleProps = {
  title: string | undefined
  /** As a link's preview has it. */
  isWhole: boolean
}

/** Names a page, in the browser's tab while it is open, and tells that it has opened. */
export function PageTitle({ title = 'Quorvex', isWhole }: PageTitleProps) {
  const isOpen = useIsFocused()
  return (
    <>
      <Head>
        <title>{isWhole || title.includes('Quorvex') ? title : `${title} | Quorvex`}</title>
      </Head>
      <PageName name={title} isOpen={isOpen} />
    </>
  )
}
