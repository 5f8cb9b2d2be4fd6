import { Stack } from 'expo-router'
import Head from 'expo-router/head'

type PageMetaProps = {
  title: string
  description: string
  /** The canonical URL of the page. */
  url?: string
}

/** Sets the page's title, and the preview that other apps show for a link to it. */
export function PageMeta({ title, description, url }: PageMetaProps) {
  return (
    <>
      <Stack.Screen options={{ title }} />
      <Head>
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
