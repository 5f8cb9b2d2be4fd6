/*
 * Renders a button that fetches a list's next page, or nothing when there is none. After a
 * failure, the same button retries.
 */
import { Button } from '@quorvex/ui'

type ShowMoreProps = {
  list: {
    hasNextPage: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: () => Promise<unknown>
  }
  title?: string
}

/** The button that loads the next page of a list. */
export function ShowMore({ list, title = 'Show more' }: ShowMoreProps) {
  const { hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = list
  if (!hasNextPage) return null
  // Hidden behind "Loading…" while a page is being fetched, even during a retry.
  const label = isFetchNextPageError ? "Couldn't load more. Try again" : title
  return (
    <Button
      variant="ghost"
      title={isFetchingNextPage ? 'Loading…' : label}
      disabled={isFetchingNextPage}
      onPress={() => void fetchNextPage()}
    />
  )
}
