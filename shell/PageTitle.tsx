import { PageName } from '@quorvex/platform/PageName'
import { useIsFocused } from 'expo-router'
import Head from 'expo-router/head'

/** Names a page, in the browser's tab while it is open. */
export function PageTitle({ title = 'Quorvex' }: { title: string | undefined }) {
  return (
    <>
      <Head>
        <title>{title.includes('Quorvex') ? title : `${title} | Quorvex`}</title>
      </Head>
      <PageName name={title} isOpen={useIsFocused()} />
    </>
  )
}
