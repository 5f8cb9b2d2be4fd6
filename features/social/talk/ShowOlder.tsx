import { Button } from '@quorvex/ui'

type ShowOlderProps = {
  list: {
    hasNextPage: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: () => Promise<unknown>
  }
}

/** Brings the next page of a list that players read from its newest end. */
export function ShowOlder({ list }: ShowOlderProps) {
  const { hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = list
  if (!hasNextPage) return null
  const title = isFetchNextPageError ? "Couldn't load more. Try again" : 'Show older'
  return (
    <Button
      variant="ghost"
      title={isFetchingNextPage ? 'Loading…' : title}
      disabled={isFetchingNextPage}
      onPress={() => void fetchNextPage()}
    />
  )
}
