import { Stack } from 'expo-router'
import Head from 'expo-router/head'

type PageMetaProps = {
  title: string
  description: string
  /** The one address of what the page shows. */
  url?: string
}

/** What a browser's tab says, and the preview of a link to this page. */
export function PageMeta({ title, description, url }: PageMetaProps) {
  return (
    <>
      <Stack.Screen options={{ title }} />
      <Head>
        <title>{title}</title>
        <meta name="description" content={description} />
        <meta property="og:type" content="website" />
        <meta property="og:title" content={title} />
        <meta property="og:description" content={description} />
        <meta name="twitter:title" content={title} />
        <meta name="twitter:description" content={description} />
        {url && <meta property="og:url" content={url} />}
        {url && <link rel="canonical" href={url} />}
      </Head>
    </>
  )
}
